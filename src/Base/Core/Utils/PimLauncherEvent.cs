namespace QuietPieces.Base.Core;

public static class PimLauncherEvent
{
    /// <summary>All services stand, and the first page comes next.</summary>
    public static ShareEvent RefreshGameModuleOver { get; } = ShareEvent.BuildEvent("PimLauncherEvent.RefreshGameModuleOver");

    static PimLauncherEvent() => Statics.OnReset(RefreshGameModuleOver.Clear);
}
