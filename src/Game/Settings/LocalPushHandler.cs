namespace QuietPieces.Game.Settings;

public enum LocalPushAuthPopOccasion
{
    FinishPic,
    ThumbsUp,
}

/// <summary>Plans notifications. Off.</summary>
public static class LocalPushHandler
{
    static LocalPushHandler() => Statics.OnReset(() => AllPlotFinished = false);

    /// <summary>The story has nothing left to tell about.</summary>
    public static bool AllPlotFinished { get; set; }

    public static void RegisterAndAddLocalPush() { }

    public static void AddType4Notification(IReadOnlyList<string> pictureIds) { }

    public static void ShowPushAlert(LocalPushAuthPopOccasion occasion) { }

    public static bool ShouldShowLocalPushAlertInToday() => false;

    public static void ReportPushPermissionToAb() { }
}
