namespace QuietPieces.Game.Ads;

/// <summary>
/// A unit of their own for players who came today, until they have seen or missed enough. Then the next strategy has its turn, for good.
/// </summary>
public sealed class QelAdTypeNewUserStrategy(
    AdType adType, QelAdTypeFindStrategy next, Action<QelAdTypeFindStrategy, QelAdTypeFindStrategy> changeStrategy)
    : QelAdTypeCommonFinderStrategy(adType, QelAdManager.AdRepository.GetNewUserAdUnitId(adType))
{
    private const string NewUserStrategyValidKey = "NewUserStrategyValidKey";
    private const int NewUserStrategyNotValidValue = -1;
    private bool _over;

    private static IBasicPreferences Preferences => QelAdManager.BasicPreferences;

    /// <summary>A player who is asked about first on a later day was never new.</summary>
    public static bool IsNewUserStrategyValid(AdType type)
    {
        var settings = QelAdManager.AdRepository;
        if (!settings.GetNewUserStrategySwitch(type) || Preferences.HasKey(NewUserStrategyValidKey)) return false;
        if (!Preferences.HasKey(Valid(type)) && QelAdManager.BasicAdProvider!.GetDaysAfterInstall() < 1) Preferences.SetInt(Valid(type), 1);
        return Preferences.GetInt(Valid(type), NewUserStrategyNotValidValue) >= 0
            && Preferences.GetInt(Displays(type), 0) < settings.GetNewUserShowCount(type)
            && Preferences.GetInt(Failures(type), 0) < settings.GetNewUserFailCount(type);
    }

    public override string StrategyName() => "NewUser";

    public override void OnAdLoadFailed(QelAdError error)
    {
        if (error.MatchWaterFallFailErrorType()) Count(Failures(Type));
    }

    public void OnAdDisplayed(QelAdInfo info) => Count(Displays(Type));

    private static string Valid(AdType type) => $"{NewUserStrategyValidKey}_{type}";

    private static string Displays(AdType type) => $"NewUser_ad_display_count_{type}";

    private static string Failures(AdType type) => $"NewUser_ad_load_fail_count_{type}";

    private void Count(string key)
    {
        Preferences.SetInt(key, Preferences.GetInt(key, 0) + 1);
        if (_over || IsNewUserStrategyValid(Type)) return;
        _over = true;
        Preferences.SetInt(Valid(Type), NewUserStrategyNotValidValue);
        changeStrategy(this, next);
    }
}
