using System.Text.Json;
using System.Text.Json.Serialization;

namespace QuietPieces.Game.Puzzle;

/// <summary>When each piece came home, in local milliseconds since 1970. Below 0: made up, in the order of the parts.</summary>
public sealed class JigsawProgressTimeStamp
{
    [JsonInclude, JsonPropertyName("PieceFinishTimeStamp")]
    public Dictionary<int, long> FinishedTimeStamp { get; private set; } = [];

    public static JigsawProgressTimeStamp? Parse(string text)
    {
        if (string.IsNullOrWhiteSpace(text)) return null;
        var times = JsonSerializer.Deserialize<JigsawProgressTimeStamp>(text);
        if (times is not null) times.FinishedTimeStamp ??= [];
        return times;
    }

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this);
}
