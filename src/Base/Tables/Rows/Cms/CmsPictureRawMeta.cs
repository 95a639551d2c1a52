/*
 * Describes one picture and settles which of its eleven folder columns applies. GetPicDir calls
 * CheckTargetPicDir, which asks GameHooks for a column name once and keeps the folder that
 * GetPicDirOfColumn finds; ClearAndResetData drops that choice so that the next call asks again.
 * RowTypes.LeavesPlay relies on Enable and PuzzleType to tell whether there is anything to play.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_picture: a picture that can be played.</summary>
public sealed class CmsPictureRawMeta : IPrimaryKey
{
    /// <summary>The kind of picture that is cut into pieces.</summary>
    public const int PuzzleType = 3;
    private const char Separator = '|';
    /// <summary>
    /// Kept after the first split, and not dropped by ClearAndResetData, which concerns the folder
    /// only.
    /// </summary>
    private string[]? _categories;
    private string? _picDir;

    /// <summary>
    /// Needed beside the other constructor so that readers of JSON or database rows can create an
    /// empty row and fill its properties.
    /// </summary>
    public CmsPictureRawMeta() { }

    /// <summary>The row of a player's own photo: a puzzle, whose files are named after its id.</summary>
    public CmsPictureRawMeta(string objectId, bool enable)
    {
        (ObjectId, Enable, PictureType, PicDir) = (objectId, enable, PuzzleType, objectId);
        // Every column gets the same folder, so a photo is found whichever column GameHooks names.
        PicDir1 = PicDir2 = PicDir3 = PicDir4 = PicDir5 = PicDir6 = PicDir7 = PicDir8 = PicDir9 = PicDir10 = objectId;
    }

    [JsonPropertyName("ID"), PrimaryKey] public string ObjectId { get; set; } = "";

    [JsonPropertyName("Version")] public string Version { get; set; } = "";

    [JsonPropertyName("Enable")] public bool Enable { get; set; }

    [JsonPropertyName("Is_Reward")] public bool IsReward { get; set; }

    /// <summary>Ids of its categories, with bars between.</summary>
    [JsonPropertyName("Tag")] public string Category { get; set; } = "";

    [JsonPropertyName("Pic_Dir")] public string PicDir { get; set; } = "";

    [JsonPropertyName("Pic_Dir_1")] public string PicDir1 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_2")] public string PicDir2 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_3")] public string PicDir3 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_4")] public string PicDir4 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_5")] public string PicDir5 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_6")] public string PicDir6 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_7")] public string PicDir7 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_8")] public string PicDir8 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_9")] public string PicDir9 { get; set; } = "";

    [JsonPropertyName("Pic_Dir_10")] public string PicDir10 { get; set; } = "";

    [JsonPropertyName("Pic_Type")] public int PictureType { get; set; }

    [JsonPropertyName("Pic_Mark")] public int PicMark { get; set; }

    [JsonPropertyName("ColoredCount")] public int ColoredCount { get; set; }

    [JsonPropertyName("star_reward")] public int StarReward { get; set; }

    /// <summary>What a saved picture is called.</summary>
    [JsonPropertyName("title")] public string Title { get; set; } = "";

    public object GetKey() => ObjectId;

    /// <summary>
    /// Empty parts are dropped: "3||7" gives "3" and "7", and an empty text gives an empty array.
    /// The same array goes to each caller.
    /// </summary>
    public string[] GetCategoryArray() => _categories ??= Category.Split(Separator, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The folder of this player's rendition, chosen once.</summary>
    public string GetPicDir()
    {
        // Must run first, as it is what makes _picDir non-null for the return below.
        CheckTargetPicDir();
        return _picDir!;
    }

    /// <summary>
    /// Can be called ahead of time to fix the choice; once a folder is kept, a changed column has
    /// no effect until ClearAndResetData.
    /// </summary>
    public void CheckTargetPicDir() => _picDir ??= GetPicDirOfColumn(GameHooks.PictureFolderColumn());

    public void ClearAndResetData() => _picDir = null;

    /// <summary>In the order of the columns, empty ones included.</summary>
    public void GetAllPicDir(out List<string> folders) =>
        folders = [PicDir, PicDir1, PicDir2, PicDir3, PicDir4, PicDir5, PicDir6, PicDir7, PicDir8, PicDir9, PicDir10];

    /// <summary>
    /// An unknown name gives PicDir, but a known column that is empty gives the empty string, with
    /// no fallback.
    /// </summary>
    public string GetPicDirOfColumn(string column) => column switch
    {
        "Pic_Dir_1" => PicDir1,
        "Pic_Dir_2" => PicDir2,
        "Pic_Dir_3" => PicDir3,
        "Pic_Dir_4" => PicDir4,
        "Pic_Dir_5" => PicDir5,
        "Pic_Dir_6" => PicDir6,
        "Pic_Dir_7" => PicDir7,
        "Pic_Dir_8" => PicDir8,
        "Pic_Dir_9" => PicDir9,
        "Pic_Dir_10" => PicDir10,
        _ => PicDir,
    };
}
