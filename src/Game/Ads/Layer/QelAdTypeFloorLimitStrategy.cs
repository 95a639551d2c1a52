/*
 * Learns a price floor for an advert type from its recent loads and sets it on the unit that loads
 * next. OnAdLoaded and OnAdLoadFailed put a price in a list stored under the type's key, GetFloor
 * averages the best of them, and CheckToSetFloorLimit hands the result to QelADRequestPriceSetter.
 * If a price range waits in FloorContainerExceptFloorLimit, it is taken out and moved up instead
 * of a bare floor being set. FloorLimitUserInfo listens to advert events and keeps the display
 * counts that decide whether the limit applies yet; they live in the preferences and outlast the
 * session.
 */
namespace QuietPieces.Game.Ads;

/// <summary>The range that was asked for last, until a floor limit has looked at it.</summary>
public sealed class DynamicPriceData(
    AdType adType, string adUnitId, float floor, float ceiling, bool priceCeilingType, float requestPriceMax)
{
    public AdType AdType => adType;

    public string AdUnitId => adUnitId;

    public float Floor => floor;

    public float Ceiling => ceiling;

    /// <summary>Not above the most that may be asked; the length stays.</summary>
    public void MeetMaxCeiling(ref float above, ref float below)
    {
        // A range asked as 2 to 5 with a learnt floor of 4 arrives here as 4 to 7; with a most of
        // 6 it becomes 3 to 6. Without priceCeilingType both values stay as they came.
        if (priceCeilingType && above > requestPriceMax) (above, below) = (requestPriceMax, requestPriceMax - (ceiling - floor));
    }
}

/// <summary>One place for all types.</summary>
public static class FloorContainerExceptFloorLimit
{
    static FloorContainerExceptFloorLimit() => Statics.OnReset(ResetDynamicPriceData);

    public static DynamicPriceData? DynamicPriceData { get; private set; }

    /// <summary>Rewarded adverts know no floor limit.</summary>
    public static void RecordRequestPriceFromDynamic(
        AdType type, string unit, float floor, float ceiling, bool priceCeilingType, float requestPriceMax)
    {
        if (type != AdType.Reward) DynamicPriceData = new DynamicPriceData(type, unit, floor, ceiling, priceCeilingType, requestPriceMax);
    }

    public static void ResetDynamicPriceData() => DynamicPriceData = null;
}

/// <summary>Who has seen enough adverts sees no cheaper ones than usual: the floor follows the best of the last loads.</summary>
public sealed class QelAdTypeFloorLimitStrategy
{
    private const string KeyRecordedRequestedECPMList = "KeyRecordedRequestedECPMList";
    private const float NoFloor = -1;
    private readonly AdType _adType;
    private readonly bool _request_floor_switch;
    private readonly int _request_floor_switch_show_count;
    private readonly int _request_floor_show_type;
    private readonly int _requestNumberWindow;
    private readonly int _request_number;
    private readonly float _request_ecpm_avg;
    private readonly FloorLimitUserInfo? _floorLimitUserInfo;

    public QelAdTypeFloorLimitStrategy(AdType type)
    {
        _adType = type;
        // The switch stays false, so IsConditionMeet stops before it would touch the user info,
        // which is null for this type.
        if (type == AdType.Reward) return;
        // Fetched before the switch is read: this starts the counting of displays even where the
        // limit is off.
        _floorLimitUserInfo = FloorLimitUserInfo.GetFloorLimitUserInfo();
        var settings = QelAdManager.AdRepository;
        _request_floor_switch = settings.GetFloorLimitSwitch(type);
        if (!_request_floor_switch) return;
        _request_floor_switch_show_count = settings.GetFloorLimitSwitchShowCount(type);
        _request_floor_show_type = settings.GetFloorLimitShowType(type);
        _requestNumberWindow = settings.GetFloorLimitRequestNumberWindow(type);
        _request_number = settings.GetFloorLimitRequestNumber(type);
        _request_ecpm_avg = settings.GetFloorLimitRequestECPMAvg(type);
    }

    private string Key => $"{KeyRecordedRequestedECPMList}_{_adType}";

    public bool IsSwitchOn() => _request_floor_switch && _requestNumberWindow >= 1 && _request_number >= 1;

    public void OnAdLoaded(QelAdInfo info, QelAdTypeFindStrategy strategy)
    {
        if (IsConditionMeet() && info.FormatNetwork() != "facebook") Record(info.Ecpm(), strategy);
    }

    public void OnAdLoadFailed(QelAdError error, QelAdTypeFindStrategy strategy)
    {
        // A failure is stored as a price of 0. It takes a place in the window and lowers the
        // average once too few real prices are left to fill the best ones.
        if (IsConditionMeet() && error.MatchWaterFallFailErrorType()) Record(0, strategy);
    }

    /// <summary>Below 0: there is none.</summary>
    public float GetFloor()
    {
        if (!IsConditionMeet() || FloatList.Read(Key) is not { Count: > 0 } loads) return NoFloor;
        loads.Sort();
        // The list is sorted upwards, so the skip leaves the highest _request_number prices. Loads
        // of 0, 5, 2 and 3 with a number of 2 and a _request_ecpm_avg of 0.1 give (3 + 5) / 2 = 4,
        // then 4 * 0.9 = 3.6. With fewer loads than that number, Max holds the skip at 0 and all
        // of them are averaged.
        return loads.Skip(Math.Max(0, loads.Count - _request_number)).Average() * (1 - _request_ecpm_avg);
    }

    /// <summary>
    /// Show type 0 compares today's displays, 1 the total; with another value the switch alone
    /// decides.
    /// </summary>
    private bool IsConditionMeet() => IsSwitchOn() && _request_floor_show_type switch
    {
        0 => _floorLimitUserInfo!.GetTodayDisplayAdCount(_adType) >= _request_floor_switch_show_count,
        1 => _floorLimitUserInfo!.GetTotalDisplayAdCount(_adType) >= _request_floor_switch_show_count,
        _ => true,
    };

    private void Record(float ecpm, QelAdTypeFindStrategy strategy)
    {
        // Stored first, because GetFloor reads the list again and this price has to be in it.
        FloatList.Remember(Key, _requestNumberWindow, ecpm);
        CheckToSetFloorLimit(strategy.GetUnitId());
    }

    private void CheckToSetFloorLimit(string unit)
    {
        float floor = GetFloor();
        // NoFloor ends here. A floor of 0, as when the best loads are all failures, still goes on.
        if (floor < 0) return;
        if (FloorContainerExceptFloorLimit.DynamicPriceData is not { } asked)
        {
            QelADRequestPriceSetter.SetRequestPriceFloor(unit, _adType, floor);
            return;
        }

        // Used up even when the floor turns out too low to matter, so a recorded range is weighed
        // only once.
        FloorContainerExceptFloorLimit.ResetDynamicPriceData();
        if (floor <= asked.Floor) return;
        // The whole range moves up to begin at the floor.
        float ceiling = floor + asked.Ceiling - asked.Floor;
        asked.MeetMaxCeiling(ref ceiling, ref floor);
        QelADRequestPriceSetter.SetRequestPriceFloor(unit, _adType, floor);
        QelADRequestPriceSetter.SetRequestPriceCeiling(asked.AdUnitId, asked.AdType, ceiling);
    }
}

/// <summary>How many adverts the player has seen, today and ever. Days count from the install.</summary>
public sealed class FloorLimitUserInfo : QelAdDefaultListener
{
    private const string CurDay = "FloorLimitCurDay";
    private static FloorLimitUserInfo? _floorLimitUserInfo;
    private int _curDay = Preferences.GetInt(CurDay, 0);

    static FloorLimitUserInfo() => Statics.OnReset(static () => _floorLimitUserInfo = null);

    private FloorLimitUserInfo()
    {
        CheckDay();
        QelAdManager.Dispatcher.AddQelAdListener(this);
    }

    private static IBasicPreferences Preferences => QelAdManager.BasicPreferences;

    public static FloorLimitUserInfo GetFloorLimitUserInfo() => _floorLimitUserInfo ??= new();

    public int GetTodayDisplayAdCount(AdType type) => Preferences.GetInt(Today(type), 0);

    public int GetTotalDisplayAdCount(AdType type) => Preferences.GetInt(Total(type), 0);

    public override void OnAdLoaded(QelAdInfo info) => CheckDay();

    public override void OnAdDisplayed(QelAdInfo info)
    {
        // Comes before the counting, so that the first display of a new day is counted for that
        // day and not wiped with the old ones.
        CheckDay();
        Preferences.SetInt(Total(info.AdType), GetTotalDisplayAdCount(info.AdType) + 1);
        Preferences.SetInt(Today(info.AdType), GetTodayDisplayAdCount(info.AdType) + 1);
    }

    public override void OnAdHidden(QelAdInfo info) => CheckDay();

    public override void OnAdClick(QelAdInfo info) => CheckDay();

    public override void OnAdLoadFailed(string message, QelAdError error) => CheckDay();

    public override void OnDisplayFailed(QelAdInfo info, QelAdError error) => CheckDay();

    private static string Total(AdType type) => $"FloorLimitTotalDisplayCount-{type}";

    private static string Today(AdType type) => $"FloorLimitTodayDisplayCount-{type}";

    private void CheckDay()
    {
        int day = QelAdManager.BasicAdProvider!.GetDaysAfterInstall();
        // The day only moves forward: a smaller number neither clears the counts nor changes the
        // stored day. On day 0 nothing is written, since 0 is also the default.
        if (day <= _curDay) return;
        _curDay = day;
        Preferences.SetInt(CurDay, day);
        foreach (var type in AdTypes.All) Preferences.SetInt(Today(type), 0);
    }
}
