/*
 * Remembers whether the window has focus and is paused, and runs the app callbacks only when a
 * value really changes. GameLoop.Quit calls Focus(false), Pause(true) and Quit in that order.
 */
namespace QuietPieces.Engine;

/// <summary>What happens to the whole window: focus, minimising, the end.</summary>
internal static class AppEvents
{
    static AppEvents() => Statics.OnReset(Reset);

    public static bool Focused { get; private set; } = true;

    public static bool Paused { get; private set; }

    public static void Focus(bool focused)
    {
        if (Focused == focused) return;
        Focused = focused;
        if (focused) Callbacks.App.Run(static c => c.OnAppFocus(true));
        else Callbacks.App.Run(static c => c.OnAppFocus(false));
        // Skipped if focus was lost before, so GameLoop.Quit calls Release once more by itself.
        if (!focused) InputQueue.Release();
    }

    public static void Pause(bool paused)
    {
        if (Paused == paused) return;
        Paused = paused;
        if (paused) Callbacks.App.Run(static c => c.OnAppPause(true));
        else Callbacks.App.Run(static c => c.OnAppPause(false));
        Platform.Background(paused);
    }

    public static void Quit() => Callbacks.App.Run(static c => c.OnAppQuit());

    private static void Reset()
    {
        Focused = true;
        Paused = false;
    }
}
