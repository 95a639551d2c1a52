using SQLite;

namespace QuietPieces.Game.Pictures;

/// <summary>A picture in My Puzzles.</summary>
public sealed class QelMyArtModel
{
    [Unique] public string ObjectId { get; set; } = "0";

    /// <summary>When it was last added: milliseconds of the local clock.</summary>
    public string UpdateDate { get; set; } = "0";
}
