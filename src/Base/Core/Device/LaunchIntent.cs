namespace QuietPieces.Base.Core;

/// <summary>
/// What the player came with, told apart: a link, a notification, or a place that the command line names. Each is handed out once.
/// </summary>
public static class LaunchIntent
{
    private static string _link = "", _notification = "", _place = "";

    static LaunchIntent() => Statics.OnReset(static () => _link = _notification = _place = "");

    public static string TakeLink() => Take(ref _link);

    public static string TakeNotification() => Take(ref _notification);

    public static string TakePlace() => Take(ref _place);

    /// <summary>The latest of a kind counts.</summary>
    private static string Take(ref string kept)
    {
        string given = Platform.Shell.TakeLaunchPayload();
        if (given.Contains(':') && (given.Contains("://", StringComparison.Ordinal) || given.Contains('?'))) _link = given;
        else if (given.Contains('=')) _notification = given;
        else if (given.Length > 0) _place = given;
        (string taken, kept) = (kept, "");
        return taken;
    }
}
