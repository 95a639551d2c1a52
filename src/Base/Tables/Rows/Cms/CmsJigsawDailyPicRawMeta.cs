using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_jigsaw_daily_pic: the puzzles of one day.</summary>
public sealed class CmsJigsawDailyPicRawMeta : IPrimaryKey
{
    /// <summary>The day, yyyy/MM/dd.</summary>
    [JsonPropertyName("data"), Unique] public string Data { get; set; } = "";

    [JsonPropertyName("pic_list_1")] public string PicList1 { get; set; } = "";

    [JsonPropertyName("pic_list_2")] public string PicList2 { get; set; } = "";

    [JsonPropertyName("pic_list_3")] public string PicList3 { get; set; } = "";

    /// <summary>The picture of the list that the settings choose.</summary>
    public string GetConfigPicList() => GameHooks.DailyPictureList() switch
    {
        3 => PicList3,
        2 => PicList2,
        _ => PicList1,
    };

    public object GetKey() => Data;
}
