namespace QuietPieces.Engine;

/// <summary>The computer around us; set by the host before the first frame.</summary>
public static class Platform
{
    private static IPlatformShell? _shell;

    static Platform() => Statics.OnReset(static () => (_shell, BackgroundChanged) = (null, null));

    public static IPlatformShell Shell
    {
        get => _shell ?? throw new InvalidOperationException("No host has started yet");
        internal set => _shell = value;
    }

    /// <summary>Set by the host: raises the move to the background or back.</summary>
    internal static Action<bool>? BackgroundChanged { get; set; }

    internal static void Background(bool entered) => BackgroundChanged?.Invoke(entered);
}
