/*
 * Holds one day's recommendations in twenty columns and picks one of them for the player.
 * ObjectIdList asks the region settings for a number, 1 if there is none, looks it up in
 * GetAllContents and splits the text at the bars. With 3 and a Content3 of "a|b" it gives "a" and
 * "b"; a number outside 1 to 20 falls back to Content1. Empty entries are kept, so an empty text
 * gives a list with one empty string.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_dailyrec_local: what is recommended on one day of the player's life, in twenty versions.</summary>
public sealed class CmsDailyrecLocalRawMeta : IPrimaryKey
{
    /// <summary>
    /// Built at the first call of GetAllContents and then kept; a content property set after that
    /// no longer reaches the lookup.
    /// </summary>
    private Dictionary<int, string>? contents;

    [JsonPropertyName("days_to_show"), Unique] public int DaysToShow { get; set; }

    [JsonPropertyName("content_1")] public string Content1 { get; set; } = "";

    [JsonPropertyName("content_2")] public string Content2 { get; set; } = "";

    [JsonPropertyName("content_3")] public string Content3 { get; set; } = "";

    [JsonPropertyName("content_4")] public string Content4 { get; set; } = "";

    [JsonPropertyName("content_5")] public string Content5 { get; set; } = "";

    [JsonPropertyName("content_6")] public string Content6 { get; set; } = "";

    [JsonPropertyName("content_7")] public string Content7 { get; set; } = "";

    [JsonPropertyName("content_8")] public string Content8 { get; set; } = "";

    [JsonPropertyName("content_9")] public string Content9 { get; set; } = "";

    [JsonPropertyName("content_10")] public string Content10 { get; set; } = "";

    [JsonPropertyName("content_11")] public string Content11 { get; set; } = "";

    [JsonPropertyName("content_12")] public string Content12 { get; set; } = "";

    [JsonPropertyName("content_13")] public string Content13 { get; set; } = "";

    [JsonPropertyName("content_14")] public string Content14 { get; set; } = "";

    [JsonPropertyName("content_15")] public string Content15 { get; set; } = "";

    [JsonPropertyName("content_16")] public string Content16 { get; set; } = "";

    [JsonPropertyName("content_17")] public string Content17 { get; set; } = "";

    [JsonPropertyName("content_18")] public string Content18 { get; set; } = "";

    [JsonPropertyName("content_19")] public string Content19 { get; set; } = "";

    [JsonPropertyName("content_20")] public string Content20 { get; set; } = "";

    /// <summary>
    /// The keys are the numbers in the column names and start at 1, not 0, which is what the region
    /// setting counts by. Callers share the one kept dictionary, so a change made to it shows in
    /// later lookups.
    /// </summary>
    public Dictionary<int, string> GetAllContents() => contents ??= new()
    {
        [1] = Content1,
        [2] = Content2,
        [3] = Content3,
        [4] = Content4,
        [5] = Content5,
        [6] = Content6,
        [7] = Content7,
        [8] = Content8,
        [9] = Content9,
        [10] = Content10,
        [11] = Content11,
        [12] = Content12,
        [13] = Content13,
        [14] = Content14,
        [15] = Content15,
        [16] = Content16,
        [17] = Content17,
        [18] = Content18,
        [19] = Content19,
        [20] = Content20,
    };

    /// <summary>The pictures of the version that the player's country chose.</summary>
    public List<string> ObjectIdList() =>
        [.. GetAllContents().GetValueOrDefault(ConfigRegionRawMeta.IntValue("dailyrec_local_content", 1), Content1).Split('|')];

    public object GetKey() => DaysToShow;
}
