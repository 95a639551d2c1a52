using SQLite;

namespace QuietPieces.Game.Tables;

/// <summary>similarity: pictures that are like another.</summary>
public sealed class TodaySimilarModel : IPrimaryKey
{
    [Unique] public string PicId { get; set; } = "";

    public string SimList { get; set; } = "";

    public object GetKey() => PicId;
}
