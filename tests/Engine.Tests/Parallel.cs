using System.Net;
using System.Net.Http;
using System.Runtime.CompilerServices;

// The engine keeps its state in static fields, so tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace QuietPieces.Engine.Tests;

internal static class NoProxy
{
    /// <summary>The tests' servers are on this computer, where no proxy leads.</summary>
    [ModuleInitializer]
    internal static void Begin() => HttpClient.DefaultProxy = new WebProxy();
}
