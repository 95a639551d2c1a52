namespace QuietPieces.Game.Ads;

public interface IGEAdLogKitReporter
{
    void ReportAdEvent(Dictionary<string, object?> data);

    void LogDeviceInfo(Dictionary<string, object?> info);
}

/// <summary>Follows each unit's advert through its life and writes down how long every part of it took.</summary>
public sealed partial class GEAdReporter(IGEAdReportParamsProvider _geAdReportParamsProvider, IGEAdLogKitReporter _reporter)
    : DefaultEmptyAdAnalysisReporter
{
    private readonly Dictionary<string, GEAdTrackingRecord> _records = [];

    /// <summary>Units whose advert was rewarded in its present showing.</summary>
    private readonly HashSet<string> _rewarded = [];
    private GEAdTrackingRecord? latestClickAdTrackingRecord;

    private static long Now => QelAdUtils.GetUtcNowTimeStamp();

    public override void Init()
    {
        _geAdReportParamsProvider.OnAdReturn(OnAdReturn);
        _geAdReportParamsProvider.OnDeviceInfoLog(LogDevicesInfo);
    }

    /// <summary>One that is still open goes on.</summary>
    public override void OnAdRequest(string requestSource, string adUnitId, AdType type)
    {
        if (RecordOf(adUnitId) is not { IsEnd: false }) _records[adUnitId] = new GEAdTrackingRecord(type, Now);
    }

    public override void OnAdLoaded(QelAdInfo info) => OnLoadResult(info.AdUnitId, AdEvent.LOADED, info.EventTime, info);

    public override void OnAdLoadFailed(string message, QelAdError error) =>
        OnLoadResult(error.adUnitId, AdEvent.LOAD_FAILED, error.EventTime, null);

    public override void OnAdDisplayed(QelAdInfo info)
    {
        if (Add(AdEvent.DISPLAYED, info) is { } record) LogAdDisplayed(record);
        _rewarded.Remove(info.AdUnitId);
    }

    public override void OnDisplayFailed(QelAdInfo info, QelAdError error) => Add(AdEvent.DISPLAY_FAILED, info);

    public override void onAdRevenuePaid(QelAdInfo info) => Add(AdEvent.REVENUE_PAID, info);

    public override void OnUserRewarded(QelAdInfo info, QelReward reward)
    {
        Add(AdEvent.USER_REWARDED, info);
        if (info.AdType == AdType.Reward) _rewarded.Add(info.AdUnitId);
    }

    public override void OnAdClick(QelAdInfo info)
    {
        if (Add(AdEvent.CLICK, info) is not { } record) return;
        LogAdClick(record);
        latestClickAdTrackingRecord = record;
    }

    public override void OnAdHidden(QelAdInfo info)
    {
        var record = Add(AdEvent.HIDDEN, info);
        OnAdReturn();
        if (record is not null && info.AdType == AdType.Reward) LogAdReward(record, info, _rewarded.Contains(info.AdUnitId));
    }

    public override void OnAdWillShow(string adPlacement, AdType type) => LogAdChance(adPlacement, type);

    private GEAdTrackingRecord? RecordOf(string unit) => _records.GetValueOrDefault(unit);

    private GEAdTrackingRecord? Add(AdEvent adEvent, QelAdInfo info)
    {
        if (RecordOf(info.AdUnitId) is not { } record) return null;
        record.AddAdEvent(adEvent, info.EventTime);
        record.AdInfo = info;
        return record;
    }

    /// <summary>Only a banner loads without a request of ours.</summary>
    private void OnLoadResult(string unit, AdEvent result, long time, QelAdInfo? info)
    {
        if (RecordOf(unit) is not { } record || (record.AdType == AdType.Banner && record.GetLastAdEvent() != AdEvent.REQUEST))
        {
            _records[unit] = record = new GEAdTrackingRecord(AdType.Banner, time);
        }

        record.AddAdEvent(result, time);
        if (info is not null) record.AdInfo = info;
        LogRequestResult(record, info is not null);
    }
}
