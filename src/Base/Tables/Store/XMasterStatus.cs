namespace QuietPieces.Base.Tables;

/// <summary>How far the table store has come. It never goes back.</summary>
public enum XMasterInitializeStatus
{
    NotStart,
    During,
    FinishWithoutTimeout,
    FinishWithTimeout,
    DataUpdated,
}

/// <summary>How far one part of it was read.</summary>
public enum SubmoduleSyncStatus
{
    Unknown,
    Success,
    Fail,
}
