/*
 * Holds one text with a property per language, and GetContent picks by language code. The codes
 * are matched in lower case and exactly, so "zh-CN" would get the English text. A missing
 * translation comes back as the empty string, without falling back to English.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_language: one text in all languages.</summary>
public sealed class CmsLanguageRawMeta : IPrimaryKey
{
    [Unique] public string id { get; set; } = "";

    /// <summary>
    /// Serves both "zh-cn" and "zh-hk"; there is no separate column for traditional characters.
    /// </summary>
    [JsonPropertyName("zh-CN")] public string ChineseSimplified { get; set; } = "";

    public string en { get; set; } = "";

    /// <summary>
    /// Chosen by the code "ja", not by the column's name; likewise idn is chosen by "id".
    /// </summary>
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

    /// <summary>Korean counts as English here, although it has texts of its own.</summary>
    public static bool IsEnglish(string language) => language is not ("zh-cn" or "zh-hk" or "fr" or "de" or "id" or "it" or "ja" or "pt" or "ru" or "es" or "th" or "vi");

    public object GetKey() => id;
}
