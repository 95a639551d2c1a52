namespace QuietPieces.Game.Workbench;

/// <summary>Switches for developers. All of them are off for players.</summary>
public static class DebugConfig
{
    static DebugConfig() => Statics.OnReset(static () => UrlRelease = true);

    public static bool EnableJigsawPanelShowNodeSize => false;

    /// <summary>Real addresses, not those for trying things out.</summary>
    public static bool UrlRelease { get; private set; } = true;

    public static void Init() => UrlRelease = !QelAppCnfManager.GetInstance().Runtime_Debug;
}
