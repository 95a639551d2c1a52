using System.Text.Json.Serialization;

namespace QuietPieces.Game.Tables;

/// <summary>cms_picture: a picture that can be played.</summary>
public sealed class CmsPictureRawMeta : IPrimaryKey
{
    [JsonPropertyName("ID")] public string Id { get; set; } = "";

    [JsonPropertyName("Enable")] public bool Enable { get; set; }

    [JsonPropertyName("Tag")] public string Tag { get; set; } = "";

    [JsonPropertyName("Pic_Dir")] public string PicDir { get; set; } = "";

    [JsonPropertyName("Pic_Type")] public int PicType { get; set; }

    [JsonPropertyName("Pic_Mark")] public int PicMark { get; set; }

    [JsonPropertyName("star_reward")] public int StarReward { get; set; }

    public object GetKey() => Id;
}

/// <summary>cms_category: a category of pictures, or a tag.</summary>
public sealed class CmsCategoryRawMeta : IPrimaryKey
{
    [JsonPropertyName("ID")] public int Id { get; set; }

    [JsonPropertyName("Source")] public int Source { get; set; }

    [JsonPropertyName("Sequence")] public int Order { get; set; }

    [JsonPropertyName("IsCategory")] public int IsCategory { get; set; }

    [JsonPropertyName("Des")] public string Des { get; set; } = "";

    [JsonPropertyName("NameID")] public int NameId { get; set; }

    [JsonPropertyName("DesID")] public int DesId { get; set; }

    [JsonPropertyName("Icon")] public string Icon { get; set; } = "";

    [JsonPropertyName("Pic")] public string Pic { get; set; } = "";

    [JsonPropertyName("Tag_pic_id_list")] public string PicIdList { get; set; } = "";

    [JsonPropertyName("Tag_icon")] public string TagIcon { get; set; } = "";

    public string GetName() => QelLanguage.GetTextWithId(NameId, Des);

    public object GetKey() => Id;
}

/// <summary>cms_picture_send: the day on which a picture comes out.</summary>
public class CmsPictureSendRawMeta : IPrimaryKey
{
    [JsonPropertyName("picture_id")] public string ObjectId { get; set; } = "";

    /// <summary>yyyy/MM/dd.</summary>
    [JsonPropertyName("update_date")] public string UpdateDate { get; set; } = "";

    public object GetKey() => ObjectId;
}

/// <summary>cms_picture_order: where a picture stands in its category; the largest first.</summary>
public sealed class CmsPictureOrderRawMeta : IPrimaryKey
{
    [JsonPropertyName("id")] public string Id { get; set; } = "";

    public int order0 { get; set; }

    public object GetKey() => Id;
}

/// <summary>cms_language: one text in all languages.</summary>
public sealed class CmsLanguageRawMeta : IPrimaryKey
{
    public string id { get; set; } = "";

    [JsonPropertyName("zh-CN")] public string ChineseSimplified { get; set; } = "";

    public string en { get; set; } = "";

    public string jp { get; set; } = "";

    public string idn { get; set; } = "";

    public string pt { get; set; } = "";

    public string es { get; set; } = "";

    public string th { get; set; } = "";

    public string vi { get; set; } = "";

    public string ru { get; set; } = "";

    public string fr { get; set; } = "";

    public string de { get; set; } = "";

    public string it { get; set; } = "";

    public string ko { get; set; } = "";

    /// <summary>By the short code of a language.</summary>
    public string GetContent(string language) => language switch
    {
        "zh-cn" or "zh-hk" => ChineseSimplified,
        "fr" => fr,
        "de" => de,
        "id" => idn,
        "it" => it,
        "ja" => jp,
        "ko" => ko,
        "pt" => pt,
        "ru" => ru,
        "es" => es,
        "th" => th,
        "vi" => vi,
        _ => en,
    };

    public object GetKey() => id;
}
