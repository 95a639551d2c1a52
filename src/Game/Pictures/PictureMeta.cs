using SQLite;

namespace QuietPieces.Game.Pictures;

public enum PaintStatus
{
    NOT_START = 1,
    CLICKED = 4,
    START = 20,
    PAINT = 30,
    FINISHED = 40,
}

/// <summary>A picture: its row of the tables, and what the player did with it.</summary>
public sealed class PictureMeta
{
    private static bool _hasTable;
    private readonly CmsPictureRawMeta _pictureRawMeta;
    private readonly PictureUserMeta _pictureUserMeta;

    static PictureMeta() => Statics.OnReset(static () => _hasTable = false);

    public PictureMeta(CmsPictureRawMeta row)
    {
        _pictureRawMeta = row;
        _pictureUserMeta = Database().Find<PictureUserMeta>(row.Id) ?? new PictureUserMeta { Id = row.Id };
    }

    public PaintStatus PaintStatus => Enum.TryParse(_pictureUserMeta.PaintStatusString, ignoreCase: true, out PaintStatus status) ? status : PaintStatus.NOT_START;

    public bool IsPictureFinished => PaintStatus == PaintStatus.FINISHED;

    private static string Root => QelFileUtil.RootPersistentDataPath();

    public string GetID() => _pictureRawMeta.Id;

    /// <summary>The status only grows, unless it is forced.</summary>
    public void SetStatus(PaintStatus status, bool forceUpdate = false)
    {
        if (PaintStatus >= status && !forceUpdate) return;
        _pictureUserMeta.PaintStatusString = status.ToString();
        Save();
    }

    public int GetProgress() => _pictureUserMeta.Progress;

    public void SetProgress(int percent)
    {
        if (_pictureUserMeta.Progress == percent) return;
        _pictureUserMeta.Progress = percent;
        Save();
    }

    public int GetJigsawHighestFinishedDifficult() => _pictureUserMeta.HighestFinishedDifficult;

    public void SaveJigsawHighestFinishedDifficult(int difficulty)
    {
        _pictureUserMeta.HighestFinishedDifficult = difficulty;
        Save();
    }

    public string GetResourceBaseUrl() => $"{GetID()}/{_pictureRawMeta.PicDir}/{_pictureRawMeta.PicDir}";

    public string GetPakAssetBundleUrl() => GetResourceBaseUrl() + "_a";

    public string GetPakAssetBundleFullPath() => $"{Root}/PictureData/Zun/{GetID()}_a";

    public string GetCompleteThumbnailSavePath(bool isSmall) => QelUtils.GetCacheFilePath($"itemImage/{_pictureRawMeta.PicDir}{(isSmall ? "it_s.png" : "it.png")}");

    private static SQLiteConnection Database()
    {
        var database = QelDBUtil.GetSqLiteConnection();
        if (!_hasTable) database.CreateTable<PictureUserMeta>();
        _hasTable = true;
        return database;
    }

    private void Save() => QelDBUtil.InsertOrReplace(_pictureUserMeta, Database());
}

/// <summary>The player's row of a picture.</summary>
public sealed class PictureUserMeta
{
    [PrimaryKey] public string Id { get; set; } = "";

    [Column("PaintStatus")] public string PaintStatusString { get; set; } = nameof(PaintStatus.NOT_START);

    public int Progress { get; set; }

    public int HighestFinishedDifficult { get; set; }
}
