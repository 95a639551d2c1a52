using SQLite;

namespace QuietPieces.Game.Pictures;

/// <summary>What a player did with a picture.</summary>
public sealed class PictureUserMeta
{
    public const string NOT_START_STRING = nameof(PaintStatus.NOT_START);

    [PrimaryKey, Column("ObjectId")] public string Id { get; set; } = "";

    [Column("PaintStatus")] public string PaintStatusString { get; set; } = NOT_START_STRING;

    [Column("PaintFlag")] public int PaintFlag { get; set; }

    /// <summary>When its status last changed, by the local clock.</summary>
    [Column("ModifyTime")] public long ModifyTime { get; set; }

    /// <summary>Null in rows that are older than the column.</summary>
    public string PicDir { get; set => field = value ?? ""; } = "";

    /// <summary>Seconds on the play page, in all plays of this picture together: a new start doesn't reset it.</summary>
    public int PictureTotalDuration { get; set; }

    public int PictureEnterCount { get; set; }

    public int ThumbsUpStatus { get; set; }

    public int ThumbsUpCount { get; set; }

    public string PenOrderMethod { get; set => field = value ?? ""; } = "";

    public int WatermarkRemoved { get; set; }

    /// <summary>Whole percent.</summary>
    public int Progress { get; set; }

    public int SyncStatus { get; set; }

    public int PreloadStatus { get; set; }

    /// <summary>One of the player's favourites.</summary>
    public bool TodayLike { get; set; }

    public int PropCount { get; set; }

    public bool HasSendInitialPropCount { get; set; }

    public bool UserOwnPic { get; set; }

    public int HighestFinishedDifficult { get; set; }

    public static PictureUserMeta CreatePictureUserMeta(string id, string? paintStatus, long modify, bool userOwnPic) =>
        new() { Id = id, PaintStatusString = paintStatus ?? NOT_START_STRING, ModifyTime = modify, UserOwnPic = userOwnPic };
}
