namespace QuietPieces.Game.Gallery;

/// <summary>A week of daily pictures: its collection, of which one more picture is seen every day.</summary>
public sealed class WeeklyPicViewModel
{
    public const string DateFormatter = "yyyy/MM/dd", LatestDateFormatter = "MMM dd, yyyy", WeekStartAndEndStrFormatter = "MMM dd";

    public string TopicId { get; init; } = "";

    /// <summary>Its Monday.</summary>
    public string StartDate { get; init; } = "";

    public string EndDate { get; init; } = "";

    public string TitleStr { get; init; } = "";

    /// <summary>Of the last day that is seen: "Dec 23, 2026".</summary>
    public string LatestDateStr { get; private set; } = "";

    public string WeekStartAndEndStr { get; private set; } = "";

    /// <summary>"Wednesday".</summary>
    public string DayOfWeekStr { get; private set; } = "";

    /// <summary>The first belongs to the Monday.</summary>
    public List<PictureMeta> PictureMetas { get; init; } = [];

    /// <summary>So many of them may be seen; the last of these is the latest.</summary>
    public int DisplayCount { get; private set; } = 1;

    /// <summary>Null while there is none.</summary>
    public PictureMeta? Latest => PictureMetas.ElementAtOrDefault(DisplayCount - 1);

    public void Reveal(int count)
    {
        DisplayCount = count;
        if (!QelValueUtils.StringToDateTime(StartDate, out var start, DateFormatter)) return;
        if (!QelValueUtils.StringToDateTime(EndDate, out var end, DateFormatter)) return;
        var latest = start.AddDays(count - 1);
        LatestDateStr = latest.ToString(LatestDateFormatter, QelLanguage.Culture);
        DayOfWeekStr = $"{latest.DayOfWeek}";
        static string Short(DateTime day) => day.ToString(WeekStartAndEndStrFormatter, QelLanguage.Culture);
        WeekStartAndEndStr = $"{Short(start)} - {Short(end)}";
    }
}
