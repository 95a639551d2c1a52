/*
 * Reads settings whose value depends on the player's country. Each typed reader passes its key,
 * its default and RegionPredicate to QelXMaster; RegionPredicate then picks the cell of a row by
 * the country code from QelFAppInfo. A new country needs both a column here and a case in that
 * switch, or its players get Other.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_region: one setting with a value for each country.</summary>
public sealed class ConfigRegionRawMeta : IPrimaryKey
{
    [JsonPropertyName("key"), Unique] public string Key { get; set; } = "";

    /// <summary>For every country without a column.</summary>
    [JsonPropertyName("other")] public string Other { get; set; } = "";

    [JsonPropertyName("us")] public string Us { get; set; } = "";

    [JsonPropertyName("ca")] public string Ca { get; set; } = "";

    [JsonPropertyName("au")] public string Au { get; set; } = "";

    [JsonPropertyName("jp")] public string Jp { get; set; } = "";

    [JsonPropertyName("gb")] public string Gb { get; set; } = "";

    [JsonPropertyName("ru")] public string Ru { get; set; } = "";

    [JsonPropertyName("br")] public string Br { get; set; } = "";

    [JsonPropertyName("in")] public string In { get; set; } = "";

    /// <summary>
    /// The column of the country with the code ID, not the row's number; the row is known by Key.
    /// </summary>
    [JsonPropertyName("id")] public string Id { get; set; } = "";

    [JsonPropertyName("mx")] public string Mx { get; set; } = "";

    [JsonPropertyName("co")] public string Co { get; set; } = "";

    [JsonPropertyName("cl")] public string Cl { get; set; } = "";

    /// <summary>
    /// RegionPredicate goes along as a method, so the country code is asked for whenever it is
    /// called and no country is stored in this class.
    /// </summary>
    public static string StringValue(string key, string defaultVal) => QelXMaster.GroupConfigStringValue<ConfigRegionRawMeta>(key, RegionPredicate, defaultVal);

    public static int IntValue(string key, int defaultVal) => QelXMaster.GroupConfigIntValue<ConfigRegionRawMeta>(key, RegionPredicate, defaultVal);

    public static bool BoolValue(string key, bool defaultVal) => QelXMaster.GroupConfigBoolValue<ConfigRegionRawMeta>(key, RegionPredicate, defaultVal);

    /// <summary>
    /// The default may be null and so may the result; a caller has to handle both.
    /// </summary>
    public static int[]? IntArrayValue(string key, int[]? defaultValue) => QelXMaster.GroupConfigIntArrayValue<ConfigRegionRawMeta>(key, RegionPredicate, defaultValue);

    /// <summary>The cell of the player's country, even where it is empty. The language of the system has no say in it.</summary>
    public static string RegionPredicate(ConfigRegionRawMeta row) => QelFAppInfo.GetCountryCode_v2() switch
    {
        "US" => row.Us,
        "CA" => row.Ca,
        "AU" => row.Au,
        "JP" => row.Jp,
        "GB" => row.Gb,
        "RU" => row.Ru,
        "BR" => row.Br,
        "IN" => row.In,
        "ID" => row.Id,
        "MX" => row.Mx,
        "CO" => row.Co,
        "CL" => row.Cl,
        _ => row.Other,
    };

    public object GetKey() => Key;
}
