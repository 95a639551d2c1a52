using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_banner: a card at the top of the Today page.</summary>
public sealed class CmsBannerRawMeta : IPrimaryKey
{
    [JsonPropertyName("banner_id"), Unique] public int Id { get; set; }

    [JsonPropertyName("type")] public int BannerType { get; set; }

    [JsonPropertyName("jump_subtype")] public int JumpSubtype { get; set; }

    [JsonPropertyName("banner_switch"), JsonConverter(typeof(BooleanJsonConverter))] public bool BannerSwitch { get; set; }

    /// <summary>How start and end are read.</summary>
    [JsonPropertyName("display_type")] public int DisplayType { get; set; }

    [JsonPropertyName("start_time")] public string StartTime { get; set; } = "";

    [JsonPropertyName("end_time")] public string EndTime { get; set; } = "";

    /// <summary>The smallest stands first.</summary>
    [JsonPropertyName("weight")] public int Weight { get; set; }

    /// <summary>What a click opens; the type says how it is read.</summary>
    [JsonPropertyName("content")] public string Content { get; set; } = "";

    [JsonPropertyName("jump_page_id")] public string JumpPageId { get; set; } = "";

    [JsonPropertyName("country_list_type")] public int CountryType { get; set; }

    [JsonPropertyName("country_list")] public string CountryList { get; set; } = "";

    [JsonPropertyName("image")] public string Image { get; set; } = "";

    [JsonPropertyName("localization_switch"), JsonConverter(typeof(BooleanJsonConverter))] public bool LocalizationSwitch { get; set; }

    [JsonPropertyName("hex_color")] public string HexColor { get; set; } = "";

    [JsonPropertyName("title1")] public string Title1 { get; set; } = "";

    [JsonPropertyName("title2")] public string Title2 { get; set; } = "";

    [JsonPropertyName("title3")] public string Title3 { get; set; } = "";

    /// <summary>Only for cards whose pictures take turns; all holders of the row see the same.</summary>
    [JsonIgnore, Ignore] public NewPicItemBannerData PicItemBannerData { get; set; }

    public object GetKey() => Id;
}

public enum NewPicItemBannerType
{
    /// <summary>Pictures by their ids.</summary>
    Default,

    /// <summary>Pictures of a collection.</summary>
    GalleryTopic,

    /// <summary>The puzzle of the day.</summary>
    DailyPuzzle,
}

/// <summary>What a card with changing pictures shows now.</summary>
/// <param name="IsJumpToTopic">A click opens the place JumpTopicId instead of the picture.</param>
public readonly record struct NewPicItemBannerData(string CurrentPicIdKey, NewPicItemBannerType ItemType, bool IsJumpToTopic, string JumpTopicId);
