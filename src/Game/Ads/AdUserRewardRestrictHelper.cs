namespace QuietPieces.Game.Ads;

/// <summary>
/// Holds back rewarded adverts from those who never watch them. The level lifts itself after a while, also across restarts.
/// </summary>
public static class AdUserRewardRestrictHelper
{
    private const string NoDisplays = "REWARD_LOADED_TIMES_KEY";
    private const string Level = "REWARD_RESTRICT_LEVEL";
    private const string SecondsLeft = "REWARD_RESTRICT_TIMER";
    private const string Tag = "RestrictAutoRemove";
    private const int Step = 60;
    private static int _noDisplayCount;
    private static int _continuousRestrictCount;

    static AdUserRewardRestrictHelper() => Statics.OnReset(static () => (_noDisplayCount, _continuousRestrictCount) = (0, 0));

    public static bool Switch => QelXMaster.GameConfigBoolValue("reward_restrict_switch");

    public static int RestrictLevel => _continuousRestrictCount;

    public static bool IsUserRestrict => Switch && RestrictLevel > 0;

    public static void Init()
    {
        foreach (string key in new[] { NoDisplays, Level })
        {
            if (!Stores.Engine.Has(key)) Stores.Engine.Set(key, 0);
        }

        (_noDisplayCount, _continuousRestrictCount) = (Stores.Engine.GetInt(NoDisplays, 0), Stores.Engine.GetInt(Level, 0));
        if (IsUserRestrict) StartTimer(Stores.Engine.GetInt(SecondsLeft, 0));
    }

    public static void RemoveRestrict(string removeType)
    {
        if (IsUserRestrict)
        {
            QelAppLogUtil.LogAppAction("reward_restrict_remove", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>
            {
                ["reward_restrict_level"] = RestrictLevel, ["remove_type"] = removeType,
            });
            _continuousRestrictCount = 0;
            Stores.Engine.Set(Level, 0);
            QelCoroutineUtil.CancelDispatchByTag(Tag);
        }

        if (removeType == "timeout" || _noDisplayCount == 0) return;
        _noDisplayCount = 0;
        Stores.Engine.Set(NoDisplays, 0);
    }

    /// <summary>The rest is kept every minute.</summary>
    private static void StartTimer(int seconds)
    {
        Stores.Engine.Set(SecondsLeft, seconds);
        QelCoroutineUtil.DispatchAfter(Math.Min(seconds, Step), () =>
        {
            if (seconds > Step)
            {
                StartTimer(seconds - Step);
                return;
            }

            RemoveRestrict("timeout");
            Stores.Engine.Set(SecondsLeft, 0);
        }, Tag);
    }
}
