using System.Runtime.CompilerServices;
using QuietPieces.Base.Core;
using QuietPieces.Engine;

namespace QuietPieces.Tests;

/// <summary>A build may have a collector, which is there to learn how people play. What plays here begins without one.</summary>
internal static class NoCollector
{
    [ModuleInitializer]
    internal static void Begin()
    {
        // Resets run latest first: this one comes after that of the addresses, and before the next game reads them.
        Statics.OnReset(Forget);
        Forget();
    }

    private static void Forget()
    {
        var addresses = QelAppCnfManager.GetInstance();
        addresses.LoadAppEnv("key,value\nUrlScheme," + addresses.UrlScheme);
    }
}
