using System.Runtime.InteropServices;
using SDL;

namespace QuietPieces.Desktop;

/// <summary>Without libicu the runtime ends at its first look at a language, with words on a terminal. Nobody sees those after a double click.</summary>
internal static class MissingIcu
{
    private const string Without = "DOTNET_SYSTEM_GLOBALIZATION_INVARIANT";
    private const string Advice = "The game needs libicu, which is missing on this computer.\nPlease install it, and start the game again.";

    /// <summary>Comes before anything that has to do with texts. True if there can be no game.</summary>
    public static unsafe bool Tell()
    {
        // Whoever has told the runtime to do without it can play.
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable(Without) is not null || IsThere()) return false;
        // Now the runtime lives long enough to say it.
        AppContext.SetSwitch("System.Globalization.Invariant", true);
        Console.Error.WriteLine(Advice);
        SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Quiet Pieces", Advice, null);
        return true;
    }

    private static bool IsThere()
    {
        try
        {
            return LoadIcu() != 0;
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another runtime: it speaks for itself.
            return true;
        }
    }

    /// <summary>What the runtime itself asks a moment later.</summary>
    [DllImport("libSystem.Globalization.Native", EntryPoint = "GlobalizationNative_LoadICU")]
    private static extern int LoadIcu();
}
