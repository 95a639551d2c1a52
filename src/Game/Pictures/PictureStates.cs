namespace QuietPieces.Game.Pictures;

/// <summary>How far a picture has come. It only grows, but for a restart; the gaps let tests compare by size.</summary>
public enum PaintStatus
{
    NOT_START = 1,
    CLICKED = 4,
    START = 20,
    PAINT = 30,
    FINISHED = 40,
}

[Flags]
public enum PaintFlag
{
    None = 0,
    FinishedReward = 1,
    RequestPictureFinished = 2,
    IsUnlockedInStoryModel = 4,
    IsReceiveBonusPic = 8,
    IsUserCameraPic = 16,
    IsStarRewardSent = 32,
    IsNewGameButNoOperation = 64,
    IsHaveTreasureBox = 128,
}

public enum DataChangeEnum
{
    PaintingPngSaveFinished,
    PaintStatusChange,
    RestartPaint,
    RemoveWatermark,
    PreDownloadStatusChange,
}

public enum SyncStatus
{
    Unknown,
    OnlyLocal,
    OnlyServer,
    Same,
    Different,
}

public enum PreDownloadStatus
{
    Unknown,
    NoStart,
    Downloading,
    Completed,
}

public enum PictureRarity
{
    Ordinary,
    Rare,
    Unique,
}

/// <summary>What a thumbnail can be marked as; the numbers stand in the table.</summary>
public enum IconMarkType
{
    NoHave = 0,
    Wallpaper = 1,
    Jigsaw = 3,
    Bonus = 6,
    Story = 7,
    Mystery = 97,
    Christmas = 98,
    Artist = 99,
}
