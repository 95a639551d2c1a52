using System.Text.Json.Serialization;

namespace QuietPieces.Game.Puzzle;

/// <summary>The piece-data file of a picture: its main colour and its second one, as red, green and blue from 0 to 255.</summary>
public sealed class JigsawImageData
{
    public JigsawImageData() { }

    public JigsawImageData(List<List<int>> finishedColor) => FinishedColor = finishedColor;

    /// <summary>For pictures without such a file.</summary>
    public static JigsawImageData Default => new([[10, 50, 100], [20, 100, 200]]);

    [JsonPropertyName("finishedColor")]
    public List<List<int>> FinishedColor { get; set; } = [];

    /// <summary>A file without colours gets the usual ones.</summary>
    public Color GetColor(int index)
    {
        var list = FinishedColor?.ElementAtOrDefault(index) is { Count: >= 3 } own ? own : Default.FinishedColor[index];
        return new(list[0] / 255f, list[1] / 255f, list[2] / 255f);
    }
}
