namespace QuietPieces.Game.Ads;

// The six records of the log, and the one about the computer.
public sealed partial class GEAdReporter
{
    /// <summary>For an unknown time.</summary>
    private const long Unknown = -1;
    private const string RewardFormat = "rewardedvideo";

    public void LogDevicesInfo()
    {
        _reporter.LogDeviceInfo(CommonGEParams.GetDeviceInfoDict(_geAdReportParamsProvider));
        QelAdManager.AdAnalysisReport.GetEsAdReporter()?.ReportEs("ge_device_info", []);
    }

    /// <summary>Back from where a click has led: told once, whether the game lost the focus or not.</summary>
    public void OnAdReturn()
    {
        if (latestClickAdTrackingRecord is not { } record) return;
        latestClickAdTrackingRecord = null;
        long now = Now, clicked = record.GetTimestamps(AdEvent.CLICK);
        if (clicked > 0) Report("ad_return", 4, now, record, Live(record, now - clicked));
    }

    private static string Format(AdType type) => type == AdType.Reward ? RewardFormat : type.Lower();

    private static GEReportData.AdLiveEventMeta Live(GEAdTrackingRecord record, long duration) =>
        new(record.AdInfo, Format(record.AdType), duration);

    private void LogRequestResult(GEAdTrackingRecord record, bool success)
    {
        long now = Now;
        var info = record.AdInfo;
        Report("request_summary", 0, now, record, new GEReportData.AdRequestEventMeta
        {
            ecpm = info?.Ecpm() ?? 0,
            request_list =
            [
                new GEReportData.AdRequestItem
                {
                    vendor = info?.FormatNetwork() ?? "", id = info is null ? "" : QelAdUtils.FormatAdUnitId(info),
                    ad_format = Format(record.AdType),
                    start_time = record.GetTimestamps(AdEvent.REQUEST), end_time = now, load_result = success ? "match" : "error",
                },
            ],
        });
    }

    private void LogAdDisplayed(GEAdTrackingRecord record)
    {
        long displayed = record.GetTimestamps(AdEvent.DISPLAYED), clicked = record.GetTimestamps(AdEvent.CLICK);
        Report("ad_impression", 2, displayed, record, Live(record, clicked > 0 ? displayed - clicked : 0));
    }

    private void LogAdClick(GEAdTrackingRecord record)
    {
        long clicked = record.GetTimestamps(AdEvent.CLICK);
        long seen = record.GetTimestamps(record.AdType == AdType.Banner ? AdEvent.LOADED : AdEvent.DISPLAYED);
        Report("ad_click", 3, clicked, record, Live(record, seen > 0 ? clicked - seen : Unknown));
    }

    private void LogAdReward(GEAdTrackingRecord record, QelAdInfo info, bool received)
    {
        long now = Now, displayed = record.GetTimestamps(AdEvent.DISPLAYED);
        long duration = displayed > 0 ? now - displayed : Unknown;
        var meta = new GEReportData.AdRewardEventMeta(info, RewardFormat, duration) { ad_finish = received ? 1 : 0 };
        Report("ad_reward", 5, now, record, meta);
    }

    /// <summary>No unit is chosen yet, so it belongs to no request.</summary>
    private void LogAdChance(string adPlacement, AdType type)
    {
        long now = Now;
        Report(new GEReportData
        {
            event_name = "ad_chance", event_type = 1, event_time = now, placement_name = type.ToString(),
            event_meta = new GEReportData.AdChanceEventMeta { ad_chance_name = adPlacement, ad_format = Format(type), start_time = now },
        });
    }

    private void Report(string name, int type, long time, GEAdTrackingRecord record, GEReportData.Event_Meta meta)
    {
        Report(new GEReportData
        {
            event_name = name, event_type = type, event_time = time, request_id = record.RequestId,
            placement_name = record.AdType.ToString(), placement_tagid = record.AdInfo?.AdUnitId ?? "", event_meta = meta,
        });
    }

    private void Report(GEReportData data)
    {
        var values = CommonGEParams.GetEventInfoDict(_geAdReportParamsProvider);
        values["event_time"] = data.event_time;
        values["event_name"] = data.event_name;
        values["event_type"] = data.event_type;
        values["request_id"] = data.request_id;
        values["placement_name"] = data.placement_name;
        if (data.placement_tagid is { } unit) values["placement_tagid"] = unit;
        values["event_meta"] = data.event_meta;
        _reporter.ReportAdEvent(values);
    }
}
