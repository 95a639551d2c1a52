using System.Text.Json.Serialization;

namespace QuietPieces.Game.Tables;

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

/// <summary>cms_picture_order: where a picture stands in its category; the largest first. Countries choose their column.</summary>
public sealed class CmsPictureOrderRawMeta : IPrimaryKey
{
    [JsonPropertyName("id")] public string Id { get; set; } = "";

    public int order0 { get; set; }

    public int order1 { get; set; }

    public int order2 { get; set; }

    public int order3 { get; set; }

    public int order4 { get; set; }

    public int order5 { get; set; }

    public int order6 { get; set; }

    public int order7 { get; set; }

    public int order8 { get; set; }

    public int order9 { get; set; }

    public int order10 { get; set; }

    public int GetOrder(string column) => column switch
    {
        "order1" => order1,
        "order2" => order2,
        "order3" => order3,
        "order4" => order4,
        "order5" => order5,
        "order6" => order6,
        "order7" => order7,
        "order8" => order8,
        "order9" => order9,
        "order10" => order10,
        _ => order0,
    };

    public object GetKey() => Id;
}

/// <summary>cms_picture_value_test: pictures whose renditions are being compared.</summary>
public sealed class CmsPictureValueTestRawMeta : IPrimaryKey
{
    [JsonPropertyName("test_pic_id")] public string PicId { get; set; } = "";

    /// <summary>Folders to draw from, with bars between.</summary>
    [JsonPropertyName("related_dir")] public string RelatedDir { get; set; } = "";

    public object GetKey() => PicId;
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
