namespace QuietPieces.Game.Pictures;

/// <summary>The value is what is stored: the number of pieces, and for round ones 10,000 more.</summary>
public enum JigsawDifficulty
{
    None = 0,
    Count16 = 16,
    Count36 = 36,
    Count64 = 64,
    Count100 = 100,
    Count144 = 144,
    Count256 = 256,
    Count400 = 400,
    Count625 = 625,
    Count900 = 900,
    Round36 = 10036,
    Round64 = 10064,
    Round102 = 10102,
    Round144 = 10144,
}

public enum JigsawShapeType
{
    Normal = 1,
    Round = 2,
}
