using System.Text.Json.Serialization;

namespace QuietPieces.Base.Tables;

/// <summary>
/// config_finish_page_style: where things stand on the pages of a finished picture. Each list holds the finishing page, then the finished one, with bars
/// between; sizes are "width;height".
/// </summary>
public sealed class ConfigFinishPageStyleRawMeta : IPrimaryKey
{
    [JsonPropertyName("screen_type")] public int ScreenType { get; set; }

    [JsonPropertyName("style_type_id")] public int StyleTypeId { get; set; }

    [JsonPropertyName("title_text_percent")] public string TitleTextPercent { get; set; } = "";

    [JsonPropertyName("subtitle_text_percent")] public string SubtitleTextPercent { get; set; } = "";

    [JsonPropertyName("popup_btn_percent")] public string PopupBtnPercent { get; set; } = "";

    [JsonPropertyName("multi_btn_percent")] public string MultiBtnPercent { get; set; } = "";

    [JsonPropertyName("history_back_size")] public string HistoryBackSize { get; set; } = "";

    [JsonPropertyName("sub_text_size")] public string SubtitleTextSize { get; set; } = "";

    [JsonPropertyName("multi_btn_size")] public string MultiBtnSize { get; set; } = "";

    [JsonPropertyName("outer_top_margin")] public string OuterTopMargin { get; set; } = "";

    [JsonPropertyName("history_back_top_margin")] public string HistoryBackTopMargin { get; set; } = "";

    /// <summary>A style has a row for each kind of screen.</summary>
    public object GetKey() => $"{ScreenType}_{StyleTypeId}";
}
