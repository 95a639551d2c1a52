namespace QuietPieces.Game.Ads;

public enum AdEvent
{
    REQUEST,
    LOADED,
    LOAD_FAILED,
    DISPLAYED,
    DISPLAY_FAILED,
    HIDDEN,
    CLICK,
    REVENUE_PAID,
    USER_REWARDED,
}

/// <summary>Two are equal when they are of one kind.</summary>
public sealed class AdEventRecord(AdEvent adEvent, long timeMills)
{
    public AdEvent AdEvent => adEvent;

    /// <summary>UTC.</summary>
    public long TimeMills => timeMills;

    public override bool Equals(object? obj) => obj is AdEventRecord other && AdEvent == other.AdEvent;

    public override int GetHashCode() => (int)AdEvent;
}

/// <summary>One record of the log of adverts. Names are those of the log.</summary>
public sealed class GEReportData
{
    public long? event_time { get; init; }

    public string event_name { get; init; } = "";

    public long event_type { get; init; }

    public string request_id { get; init; } = "";

    public string placement_name { get; init; } = "";

    /// <summary>Null where no unit is known yet.</summary>
    public string? placement_tagid { get; init; }

    public Event_Meta? event_meta { get; init; }

    public class Event_Meta
    {
        public string vendor { get; init; } = "";

        public string id { get; init; } = "";

        public float ecpm { get; init; }
    }

    public sealed class AdChanceEventMeta : Event_Meta
    {
        public string ad_chance_name { get; init; } = "";

        public string ad_format { get; init; } = "";

        public long start_time { get; init; }
    }

    public sealed class AdRequestEventMeta : Event_Meta
    {
        public List<AdRequestItem> request_list { get; init; } = [];
    }

    public sealed class AdRequestItem
    {
        public string vendor { get; init; } = "";

        public string ad_format { get; init; } = "";

        public string id { get; init; } = "";

        public string load_result { get; init; } = "";

        public long start_time { get; init; }

        public long end_time { get; init; }
    }

    public class AdLiveEventMeta : Event_Meta
    {
        public AdLiveEventMeta(QelAdInfo? info, string format, long milliseconds)
        {
            (ad_format, duration) = (format, milliseconds);
            if (info is null) return;
            (vendor, id) = (info.FormatNetwork(), QelAdUtils.FormatAdUnitId(info));
            (ecpm, ad_chance_name) = (info.Ecpm(), info.Placement);
        }

        public string ad_chance_name { get; } = "";

        public string ad_format { get; }

        public long duration { get; }
    }

    public sealed class AdRewardEventMeta(QelAdInfo? info, string format, long milliseconds) : AdLiveEventMeta(info, format, milliseconds)
    {
        /// <summary>1: the reward was earned.</summary>
        public int ad_finish { get; init; }
    }
}
