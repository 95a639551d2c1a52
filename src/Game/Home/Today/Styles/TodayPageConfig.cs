namespace QuietPieces.Game.Home;

/// <summary>Which of its four looks the Today page has. Read once in a run.</summary>
public class TodayPageConfig
{
    private static TodayPageConfig? _config;

    static TodayPageConfig() => Statics.OnReset(static () => (_config, TopHeight) = (null, 0));

    protected TodayPageConfig(int style) => Style = style;

    public enum TodayStyle
    {
        /// <summary>One wall of thumbnails.</summary>
        Style1 = 1,

        /// <summary>A wall for each theme, below a bar that folds away.</summary>
        Style2,

        /// <summary>One large picture a page, below round pictures of the themes.</summary>
        Style3,

        /// <summary>One large picture a page, below the names of the themes.</summary>
        Style4,
    }

    public static TodayPageConfig Config => _config ??= Make();

    /// <summary>Of the bar above the walls of style 2; others have none.</summary>
    public static float TopHeight { get; set; }

    public int Style { get; }

    /// <summary>A drag to the side leads to the next theme.</summary>
    public bool PageTodayScrollEnable { get; } = QelXMaster.GameConfigBoolValue("today_new_tag_slide_switch");

    /// <summary>For the workbench, which shows several of them in one run.</summary>
    internal static void Use(int? style) => (_config, TopHeight) = (style is { } chosen ? Make(chosen) : null, 0);

    private static TodayPageConfig Make() => Make(QelXMaster.GameConfigIntValue("today_page_type", (int)TodayStyle.Style4));

    private static TodayPageConfig Make(int style) =>
        style is (int)TodayStyle.Style3 or (int)TodayStyle.Style4 ? new Today3Config(style) : new TodayPageConfig(style);
}

/// <summary>The measures of the looks with one large picture a page.</summary>
public sealed class Today3Config : TodayPageConfig
{
    private const int RoundThemes = 86, Names = 87, NamesAndCount = 88;

    public Today3Config(int style) : base(style)
    {
        bool counts = QelXMaster.GameConfigBoolValue("colored_count_switch");
        (TodayTop, TodayPrefabId, TodayVerticalItemHeight) = style == (int)TodayStyle.Style3 ? (311, RoundThemes, 1308)
            : counts ? (418, NamesAndCount, _Global.IsPad ? 1496 : 1360)
            : (418, Names, _Global.IsPad ? 1387 : 1279);
    }

    /// <summary>Where the first picture's page begins.</summary>
    public int TodayTop { get; }

    /// <summary>The row that shows a picture.</summary>
    public int TodayPrefabId { get; }

    /// <summary>From one picture to the next.</summary>
    public int TodayVerticalItemHeight { get; }
}
