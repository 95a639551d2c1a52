namespace QuietPieces.Game.Props;

public enum RequestStatus
{
    Close,
    Open,
    Complete,
    Claim,
}

/// <summary>One task of the day.</summary>
public sealed class DailyQuestPicture
{
    public RequestStatus Status => RequestStatus.Close;
}

/// <summary>The tasks of the day. Off.</summary>
public sealed class QuestSystem : Singleton<QuestSystem>
{
    public static bool IsEnable() => false;

    public static void ShowDailyRequestProgressToast() { }

    public DailyQuestPicture? FindCurrentActiveDailyPictureCountRequest() => null;
}
