namespace QuietPieces.Game.Shell;

/// <summary>Measures that the pages of the home share. Read once in a run.</summary>
public sealed class MainPageStyle : Singleton<MainPageStyle>
{
    public const int DailyFeaturedTextHeight = 99;
    public const int TopDailyTextHeight = 261;
    public const int GalleryTopTextFontSize = 84;
    public const int GalleryTopScrollPosY = -257;
    public const int GalleryTopScrollHeight = -1079;

    /// <summary>The story's window rests in the lower left corner. A list ends above it, or its last picture would never be seen whole.</summary>
    public const float StoryWindowRoom = 180;

    public float PageMyArtOffsetStartHeight { get; } = 403 + _Global.SafeTop;

    public float PageMyArtOffsetEndtHeight { get; } = _Global.SafeBottom + 136 + StoryWindowRoom;

    public Vector2 GalleryTopTextPos { get; } = new(_Global.IsPad ? 60 : 40, -60);

    public Vector2 GalleryTopTextSize { get; } = new(700, 101);

    public bool IsBannerPosUnderTheTag { get; } = QelXMaster.GameConfigIntValue("today_banner_position", 1) == 2;

    public int BannerPositionOffset => IsBannerPosUnderTheTag ? 45 : 0;

    public int TodayItemStyleID { get; internal set; } = QelXMaster.GameConfigIntValue("today_category_see_all_style");

    public bool IsSideslip => TodayItemStyleID > 2;

    /// <summary>Strips in the wall of pictures hand it what moves across them.</summary>
    public ScrollRectFaster? TodayPage1ScrollRectFaster { get; set; }
}
