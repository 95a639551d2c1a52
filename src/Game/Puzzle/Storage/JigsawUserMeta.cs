using SQLite;

namespace QuietPieces.Game.Puzzle;

/// <summary>What the player last chose for a picture.</summary>
public sealed class JigsawUserMeta
{
    [PrimaryKey] public string ID { get; set; } = "";

    /// <summary>0 after the picture's games were deleted.</summary>
    public int LastDifficult { get; set; }

    /// <summary>Bit 0: pieces are turned.</summary>
    public uint Flags { get; set; }
}
