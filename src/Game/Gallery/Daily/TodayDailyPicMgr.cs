namespace QuietPieces.Game.Gallery;

/// <summary>A week of daily pictures.</summary>
public sealed class WeeklyPicViewModel
{
    public string TopicId { get; init; } = "";

    public List<PictureMeta> PictureMetas { get; init; } = [];

    /// <summary>So many of them may be seen; the last of these is today's.</summary>
    public int DisplayCount { get; init; } = 1;
}

/// <summary>The pictures of the week. There is no week yet; who listens will hear when there is one.</summary>
public sealed class TodayDailyPicMgr : DataBaseMgr<TodayDailyPicMgr>
{
    public WeeklyPicViewModel? GetTodayPictureMeta() => null;

    public void ClearUnread() { }
}
