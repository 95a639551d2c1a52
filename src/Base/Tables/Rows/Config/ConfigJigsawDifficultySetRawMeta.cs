/*
 * Describes one offered number of pieces and folds it with the shape into a single difficulty
 * number. With 100 pieces, shape 1 gives 100 and shape 2 gives 10100, so both shapes can share a
 * count and still differ. The computed members stay out of the JSON and are worked out anew at
 * each read.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_jigsaw_difficulty_set: a number of pieces that is offered.</summary>
public sealed class ConfigJigsawDifficultySetRawMeta : IPrimaryKey
{
    [JsonPropertyName("id"), Unique] public string Id { get; set; } = "";

    [JsonPropertyName("jigsaw_difficulty")] public int PieceCount { get; set; }

    [JsonPropertyName("device_type")] public string DeviceType { get; set; } = "";

    [JsonPropertyName("jigsaw_piece_shape")] public int ShapeType { get; set; }

    [JsonPropertyName("switch")] public bool IsOpen { get; set; }

    [JsonPropertyName("replay_rate")] public int PlayRate { get; set; }

    /// <summary>
    /// The match is exact and minds case: "Pad" or an empty text is not a pad.
    /// </summary>
    [JsonIgnore] public bool GetIsPad => DeviceType == "pad";

    /// <summary>-1 is none.</summary>
    [JsonIgnore] public int GetDifficulty => ShapeType switch
    {
        1 => PieceCount,
        2 => PieceCount + 10000,
        _ => -1,
    };

    public object GetKey() => Id;
}
