using System.Text.Json.Serialization;

namespace QuietPieces.Base.Tables;

/// <summary>cms_push_specific_date: a notification for a day of the calendar.</summary>
public sealed class CmsPushSpecificDateRawMeta : LocalPushBaseRaw
{
    /// <summary>yyyy/MM/dd.</summary>
    [JsonPropertyName("push_date")] public string PushDate { get; set; } = "";

    public override string PushType() => "2";

    /// <summary>The time of day, one for all dates.</summary>
    public string PushTime() => QelXMaster.GameConfigStringValue("push_type_2_time");
}
