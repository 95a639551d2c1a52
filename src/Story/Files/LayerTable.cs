using System.Globalization;
using System.Text.Json.Serialization;

namespace QuietPieces.Story;

/// <summary>Where a layer lies in the scene's picture, from its top left corner.</summary>
public sealed class ObjectRawData
{
    /// <summary>What it is, and of which item: "b3", "a3", "redlight3", "p3"; 0 is the background.</summary>
    [JsonPropertyName("layer")] public string layer { get; set; } = "";

    [JsonPropertyName("order")] public int order { get; set; }

    [JsonPropertyName("width")] public int width { get; set; }

    [JsonPropertyName("height")] public int height { get; set; }

    [JsonPropertyName("x")] public int x { get; set; }

    [JsonPropertyName("y")] public int y { get; set; }

    [JsonIgnore] public string itemId => layer;

    /// <summary>Fails for a name without digits.</summary>
    public int GetItemID() => int.Parse(string.Concat(layer.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture);

    public int GetLayerOrder() => order;

    public Vector2 GetSize() => new(width, height);

    public Vector2 GetPoint() => new(x, y);
}

/// <summary>All layers of a scene.</summary>
public sealed class ObjectRawDataList
{
    [JsonPropertyName("items")] public ObjectRawData[]? RawDataArray { get; set; }

    /// <summary>By name; of two with one name the first counts.</summary>
    [JsonIgnore]
    public Dictionary<string, ObjectRawData> RawDataDic
    {
        get
        {
            if (field is not null) return field;
            field = [];
            foreach (var data in RawDataArray ?? []) field.TryAdd(data.layer, data);
            return field;
        }
    }
}
