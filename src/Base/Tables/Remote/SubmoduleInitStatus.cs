namespace QuietPieces.Base.Tables;

/// <summary>What a part of the table store says of its beginning.</summary>
public enum SubmoduleInitStatus
{
    Unknown = -1,
    Fail = 0,
    SuccessNotUpdate = 1,
    SuccessUpdated = 2,
}
