namespace QuietPieces.Game.Gallery;

/// <summary>The kinds of rows on the calendar.</summary>
public enum DailyPuzzleUiType
{
    TodayBanner = 0,
    DateColumn = 1,
    PuzzleColumn = 2,
}

/// <summary>A row of the calendar.</summary>
public abstract class DailyPuzzleBaseMeta(DailyPuzzleUiType uiType)
{
    public readonly DailyPuzzleUiType UiType = uiType;

    /// <summary>Null, with a line in the log, for a template that isn't there.</summary>
    protected static SceneObject? Load(string path)
    {
        string fault;
        try
        {
            if (StaticResourceLoader.Find<SceneObject>(path) is { } template) return template;
            fault = "there is none";
        }
        catch (InvalidOperationException e)
        {
            fault = e.Message;
        }

        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, $"loadJigsawDailyprefab error Path: {path}; Message:{fault}", FatalLevel.Normal);
        return null;
    }

    protected static string Folder => _Global.IsPad ? "Prefab/uGUI_Pad/PageDailyPicture/" : "Prefab/uGUI/PageDailyPicture/";
}

/// <summary>Today's card.</summary>
public sealed class DailyPuzzleTodayMeta(DailyPicMeta today) : DailyPuzzleBaseMeta(DailyPuzzleUiType.TodayBanner)
{
    public DailyPicMeta TodayPicMeta { get; } = today;

    public static SceneObject? FindPrefab() => Load(Folder + "DailyPictureBanner");
}

/// <summary>The header of a month.</summary>
public sealed class DailyPuzzleDateMeta(string keyMonth, int allCount) : DailyPuzzleBaseMeta(DailyPuzzleUiType.DateColumn)
{
    public bool IsExpand { get; private set; } = true;

    public string KeyMonth { get; } = keyMonth;

    /// <summary>Counted when the header is shown.</summary>
    public int InitFinishedCount { get; private set; }

    public int AllCount { get; } = allCount;

    public static SceneObject? FindPrefab() => Load("Prefab/uGUI/PageDailyPicture/DailyDateItem");

    public void SetInitFinishedCount(int finishedCount) => InitFinishedCount = finishedCount;

    public void SetIsExpand(bool isExpand) => IsExpand = isExpand;
}

/// <summary>Days beside each other. The last places of a month may be empty.</summary>
public sealed class DailyPuzzleMeta(DailyPicMeta?[] days) : DailyPuzzleBaseMeta(DailyPuzzleUiType.PuzzleColumn)
{
    public DailyPicMeta?[] DailyPicMetas { get; } = days;

    public static SceneObject? FindPrefab() => Load(Folder + "DailyPictureRowItem");
}
