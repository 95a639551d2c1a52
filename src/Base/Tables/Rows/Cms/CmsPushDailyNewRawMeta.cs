using System.Text.Json.Serialization;

namespace QuietPieces.Base.Tables;

/// <summary>cms_push_daily_new: a notification for a day of the player's life, or one to draw from.</summary>
public sealed class CmsPushDailyNewRawMeta : LocalPushBaseRaw
{
    private const int Recommendations = -2;

    /// <summary>1 is the day of the first launch, -1 any day without one of its own, -2 a recommendation.</summary>
    [JsonPropertyName("push_date")] public int PushIndex { get; set; }

    /// <summary>"2" is about the story.</summary>
    [JsonPropertyName("push_content_type")] public string PushContentType { get; set; } = "";

    public override string PushType() => PushIndex == Recommendations ? "4" : "3";

    public bool IsPlot() => PushContentType == LocalPushInfo.StoryContent;
}
