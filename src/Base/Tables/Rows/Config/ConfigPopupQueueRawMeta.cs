/*
 * Ties a pop-up to one page name and one occasion number. The pop-up's number is the key and is
 * unique, so the same pop-up can't have a second row for another page or occasion.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_popup_queue: which pop-up belongs to which page and moment.</summary>
public sealed class ConfigPopupQueueRawMeta : IPrimaryKey
{
    [JsonPropertyName("popup_id"), Unique] public int PopupId { get; set; }

    [JsonPropertyName("page_name")] public string PageName { get; set; } = "";

    [JsonPropertyName("occasion")] public int Occasion { get; set; }

    public int GetPopupId() => PopupId;

    public string GetPageName() => PageName;

    public int GetOccasion() => Occasion;

    public object GetKey() => PopupId;
}
