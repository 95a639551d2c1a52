namespace QuietPieces.Game.Home;

/// <summary>What a card of the home's carousel is, and with it what a click opens.</summary>
public enum TodayBannerType
{
    NormalInner = 1,
    Survey,
    FaceBook,
    UnKnownSpecialTopic,
    PictureShow,
    DailyRecommend,

    /// <summary>Its pictures take turns, a day each.</summary>
    CarouselPictureRecommend,

    /// <summary>The scenes that a player repairs.</summary>
    RescueGameRecommend,
}

public enum BannerJumpSubtype
{
    FbFans = 1,
    HttpUrl,
}

/// <summary>How the begin and the end of a card are read: as dates, as days of play since the first, or as days of the week.</summary>
public enum DisplayTimeType
{
    AbsoluteTime = 1,
    RelativeTime,
    CircleDisplayTime,
}

public enum CountryListType
{
    /// <summary>The listed countries don't see it.</summary>
    Disable,

    /// <summary>Only they do.</summary>
    Able,
}
