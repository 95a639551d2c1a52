namespace QuietPieces.Game.Gallery;

/// <summary>The calendar with a puzzle for every day. Off.</summary>
public sealed class DailyPuzzleModelControl : Singleton<DailyPuzzleModelControl>
{
    public bool Switch => false;

    public bool HideModelSwitch => false;

    public int SelectPicListIndex => 1;

    /// <summary>The puzzle of this day.</summary>
    public DailyPicMeta? TodayMeta => null;

    public void Init() { }

    public bool CheckIsDailyPic(string picId) => false;

    public string GetSelectPicList() => $"pic_list_{SelectPicListIndex}";
}

/// <summary>A day and its picture.</summary>
public sealed record DailyPicMeta(DateTime DateTime, PictureMeta? PictureMeta);
