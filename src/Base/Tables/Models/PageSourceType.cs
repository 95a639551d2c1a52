namespace QuietPieces.Base.Tables;

/// <summary>What a page with many pictures takes part in. One of your own wants <see cref="All"/>.</summary>
[Flags]
public enum PictureList
{
    None = 0,

    /// <summary>The pieces of the last puzzles fly there, and pop-ups may speak.</summary>
    Welcomes = 1,

    /// <summary>The story's window hangs there. The tabs of the home share another one.</summary>
    HasStoryWindow = 2,

    /// <summary>Reports name it as the list in which a picture was found.</summary>
    InReports = 4,

    All = Welcomes | HasStoryWindow | InReports,
}

/// <summary>Every page and dialog that something can come from.</summary>
public sealed class PageSourceType(string name, int level, object? pageUIConfig = null) : QelEnumeration(name, level)
{
    public static readonly PageSourceType Unknown = new(nameof(Unknown), 0);
    public static readonly PageSourceType Splash = new(nameof(Splash), 2);
    public static readonly PageSourceType TestPanel = new(nameof(TestPanel), 1);
    public static readonly PageSourceType ConfigDetail = new(nameof(ConfigDetail), 1);
    public static readonly PageSourceType ConfigAddField = new(nameof(ConfigAddField), 1);
    public static readonly PageSourceType EventDebugPanel = new("EventDebug", 1);
    public static readonly PageSourceType DebugRoom = new(nameof(DebugRoom), 1);
    public static readonly PageSourceType GalleryAll = new("Gallery", 1);
    public static readonly PageSourceType Today = new(nameof(Today), 1) { Pictures = PictureList.Welcomes };
    public static readonly PageSourceType Settings = new(nameof(Settings), 2);
    public static readonly PageSourceType MyArt = new(nameof(MyArt), 1) { Pictures = PictureList.Welcomes };
    public static readonly PageSourceType PageDaily = new(nameof(PageDaily), 1);
    public static readonly PageSourceType PageTabStory = new(nameof(PageTabStory), 1);
    public static readonly PageSourceType Category = new(nameof(Category), 2) { Pictures = PictureList.All };
    public static readonly PageSourceType TodayCategory = new(nameof(TodayCategory), 2);
    public static readonly PageSourceType Tag = new(nameof(Tag), 2) { Pictures = PictureList.InReports };
    public static readonly PageSourceType Topic = new(nameof(Topic), 2) { Pictures = PictureList.InReports };
    public static readonly PageSourceType DailyNew = new(nameof(DailyNew), 2) { Pictures = PictureList.All };
    public static readonly PageSourceType GalleryTopic = new(nameof(GalleryTopic), 2) { Pictures = PictureList.All };
    public static readonly PageSourceType CategoryList = new(nameof(CategoryList), 2);
    public static readonly PageSourceType CategoryColumnList = new(nameof(CategoryColumnList), 2) { Pictures = PictureList.Welcomes };
    public static readonly PageSourceType Story = new(nameof(Story), 2);
    public static readonly PageSourceType LocalPicture = new(nameof(LocalPicture), 2);
    public static readonly PageSourceType TakenPicture = new(nameof(TakenPicture), 2);
    public static readonly PageSourceType LoadingExit = new(nameof(LoadingExit), 2);
    public static readonly PageSourceType Loading = new(nameof(Loading), 2);
    public static readonly PageSourceType Painting = new(nameof(Painting), 2);
    public static readonly PageSourceType Complete = new(nameof(Complete), 2);
    public static readonly PageSourceType CompleteViewAni = new(nameof(CompleteViewAni), 2);
    public static readonly PageSourceType CompletePopup = new(nameof(CompletePopup), 2);
    public static readonly PageSourceType JigsawComplete = new(nameof(JigsawComplete), 2);
    public static readonly PageSourceType JigsawCompletePopup = new(nameof(JigsawCompletePopup), 2);
    public static readonly PageSourceType MultiImageShare = new(nameof(MultiImageShare), 2);
    public static readonly PageSourceType LoadingBeforeAd = new(nameof(LoadingBeforeAd), 2);
    public static readonly PageSourceType JigsawSlide = new("Jigsaw", 2);
    public static readonly PageSourceType JigsawSlideSelDiff = new("JigsawSelDifference", 2);
    public static readonly PageSourceType JigsawGuideSlide = new(nameof(JigsawGuideSlide), 2);
    public static readonly PageSourceType JigsawReferralAlert = new(nameof(JigsawReferralAlert), 2);
    public static readonly PageSourceType JigsawUserOwnPicture = new(nameof(JigsawUserOwnPicture), 2);
    public static readonly PageSourceType DailyPuzzle = new(nameof(DailyPuzzle), 1) { Pictures = PictureList.Welcomes };
    public static readonly PageSourceType DailyPrayer = new(nameof(DailyPrayer), 1);
    public static readonly PageSourceType CompleteBonusPage = new(nameof(CompleteBonusPage), 1);
    public static readonly PageSourceType FinishPuzzleFlyAnim = new(nameof(FinishPuzzleFlyAnim), 1);
    public static readonly PageSourceType StoryBookUnLock = new(nameof(StoryBookUnLock), 2);
    public static readonly PageSourceType JigsawRescueGameSlide = new("RescueGame", 2);
    public static readonly PageSourceType JigsawRescueGamePopEntry = new("RescueGameEntry", 2);
    public static readonly PageSourceType JigsawRescueGamePopSceneFinish = new("RescueSceneFinish", 2);
    public static readonly PageSourceType JigsawRescueGamePopLock = new("RescueSceneObjectLock", 2);
    public static readonly PageSourceType OpenUrlLoading = new(nameof(OpenUrlLoading), 2);
    public static readonly PageSourceType TodaySurveyPage = new(nameof(TodaySurveyPage), 2);
    public static readonly PageSourceType TodaySurveyDone = new(nameof(TodaySurveyDone), 2);
    public static readonly PageSourceType JigsawSurveyPage = new(nameof(JigsawSurveyPage), 2);
    public static readonly PageSourceType FavoritePicturesSlide = new(nameof(FavoritePicturesSlide), 2) { Pictures = PictureList.InReports };
    public static readonly PageSourceType BaseAlert = new(nameof(BaseAlert), 2);
    public static readonly PageSourceType ExitAlert = new(nameof(ExitAlert), 2);
    public static readonly PageSourceType NextGameAlert = new(nameof(NextGameAlert), 2);
    public static readonly PageSourceType RateAlert = new(nameof(RateAlert), 2);
    public static readonly PageSourceType Feedback = new(nameof(Feedback), 2);
    public static readonly PageSourceType MyArtDeleteAlert = new(nameof(MyArtDeleteAlert), 2);
    public static readonly PageSourceType DiskTipAlert = new(nameof(DiskTipAlert), 2);
    public static readonly PageSourceType OpenUrlPropGainedAlert = new("OpenUrlPropGainedTip", 2);
    public static readonly PageSourceType OpenUrlPicAlert = new(nameof(OpenUrlPicAlert), 2);
    public static readonly PageSourceType GuideVideo = new("SwipePaintingGuide", 2);
    public static readonly PageSourceType ClaimGift = new(nameof(ClaimGift), 2);
    public static readonly PageSourceType ClaimGiftMrec = new(nameof(ClaimGiftMrec), 2);
    public static readonly PageSourceType FaceBookClaimGift = new(nameof(FaceBookClaimGift), 2);
    public static readonly PageSourceType LoginClaimGift = new(nameof(LoginClaimGift), 2);
    public static readonly PageSourceType ClaimPicture = new(nameof(ClaimPicture), 2);
    public static readonly PageSourceType DeepLinkClaimPicture = new(nameof(DeepLinkClaimPicture), 2);
    public static readonly PageSourceType FaceBookClaimPicture = new(nameof(FaceBookClaimPicture), 2);
    public static readonly PageSourceType LocalPushClaimPicture = new(nameof(LocalPushClaimPicture), 2);
    public static readonly PageSourceType LocalPushAuthAlert = new(nameof(LocalPushAuthAlert), 2);
    public static readonly PageSourceType LoadingPageReward = new(nameof(LoadingPageReward), 2);
    public static readonly PageSourceType MainPlayPageReward = new(nameof(MainPlayPageReward), 2);
    public static readonly PageSourceType RemoveWatermarkAlert = new(nameof(RemoveWatermarkAlert), 2);
    public static readonly PageSourceType SaveToDiskAlert = new(nameof(SaveToDiskAlert), 2);
    public static readonly PageSourceType LoginPop = new("Login_alert", 2);
    public static readonly PageSourceType LogoutPop = new("Logout_alert", 2);
    public static readonly PageSourceType LoginExpiredPop = new("Login_on_other_device_alert", 2);
    public static readonly PageSourceType FavoritePicturesDeleteAlert = new(nameof(FavoritePicturesDeleteAlert), 2);
    public static readonly PageSourceType PreDownloadNotworkAlert = new("PreloadNotworkAlert", 2);
    public static readonly PageSourceType PreDownloadGuideAlert = new("PreloadNotworkAlert", 2);
    public static readonly PageSourceType AchievementAlert = new(nameof(AchievementAlert), 2);
    public static readonly PageSourceType AdTrackingRequest = new(nameof(AdTrackingRequest), 2);
    public static readonly PageSourceType ValueTest = new(nameof(ValueTest), 2);
    public static readonly PageSourceType CategoryDetailSlideForEntireTopic = new(nameof(CategoryDetailSlideForEntireTopic), 2);
    public static readonly PageSourceType NewGalleryPage = new(nameof(NewGalleryPage), 2);
    public static readonly PageSourceType CategoryDetailSlideTopForAtlas = new(nameof(CategoryDetailSlideTopForAtlas), 2);
    public static readonly PageSourceType CategoryDetailSlide = new(nameof(CategoryDetailSlide), 2);
    public static readonly PageSourceType CurrencyAdRewardAlertBasic = new(nameof(CurrencyAdRewardAlertBasic), 2);
    public static readonly PageSourceType CurrencyAdRewardAlertProgress = new(nameof(CurrencyAdRewardAlertProgress), 2);
    public static readonly PageSourceType CurrencyAdRewardAlertComplete = new(nameof(CurrencyAdRewardAlertComplete), 2);
    public static readonly PageSourceType PopupStarDescription = new(nameof(PopupStarDescription), 2);
    public static readonly PageSourceType PopupRequestDailyPictureCount = new(nameof(PopupRequestDailyPictureCount), 2);
    public static readonly PageSourceType PopupStoryGuide = new(nameof(PopupStoryGuide), 2);
    public static readonly PageSourceType PopupJigsawStageComplete = new(nameof(PopupJigsawStageComplete), 2);
    public static readonly PageSourceType PopupJigsawDailyPrayer = new(nameof(PopupJigsawDailyPrayer), 2);
    public static readonly PageSourceType PopupJigsawRestartPaintAlert = new(nameof(PopupJigsawRestartPaintAlert), 2);
    public static readonly PageSourceType FdExitConfirm = new("PopupExitConfirm", 2);
    public static readonly PageSourceType FdGiveUpConfirm = new("PopupGiveUpConfirm", 2);
    public static readonly PageSourceType FdOnFirstTryQuestStart = new(nameof(FdOnFirstTryQuestStart), 2);
    public static readonly PageSourceType FdOnFirstTryQuestOver = new(nameof(FdOnFirstTryQuestOver), 2);
    public static readonly PageSourceType FdOnFirstTryProgress = new(nameof(FdOnFirstTryProgress), 2);

    public object? PageUIConfig { get; } = pageUIConfig;

    public PictureList Pictures { get; private init; }

    /// <summary>One of the main pages.</summary>
    public bool IsLevel1Page() => Level == 1;

    /// <summary>A page that lists the pictures of something.</summary>
    public bool IsLevel2Page() => Pictures.HasFlag(PictureList.InReports);

    public bool IsPlayPage() => Equals(Painting) || Equals(JigsawSlide) || Equals(Complete);
}
