using System.Text.Json.Serialization;

namespace QuietPieces.Story;

/// <summary>The people of a template, as the list beside their pictures describes them. Places are pixels, y counts downward.</summary>
public sealed record PuppetList
{
    [JsonPropertyName("people")] public PuppetPerson[] People { get; init; } = [];
}

public sealed record PuppetPerson
{
    [JsonPropertyName("name")] public string Name { get; init; } = "";

    /// <summary>The item that the person stands above; 0 for none.</summary>
    [JsonPropertyName("above")] public int Above { get; init; }

    /// <summary>Between the feet, in the scene's picture.</summary>
    [JsonPropertyName("x")] public float X { get; init; }

    [JsonPropertyName("y")] public float Y { get; init; }

    [JsonPropertyName("parts")] public PuppetPart[] Parts { get; init; } = [];

    [JsonPropertyName("poses")] public Dictionary<string, PuppetPose> Poses { get; init; } = [];
}

/// <summary>A part moves with its parent. Its places count from the feet.</summary>
public sealed record PuppetPart
{
    [JsonPropertyName("name")] public string Name { get; init; } = "";

    [JsonPropertyName("parent")] public string Parent { get; init; } = "";

    /// <summary>Parts are drawn from the lowest to the highest.</summary>
    [JsonPropertyName("order")] public int Order { get; init; }

    /// <summary>What it turns around.</summary>
    [JsonPropertyName("pivot")] public float[] Pivot { get; init; } = [0, 0];

    /// <summary>The top left corner of its pictures.</summary>
    [JsonPropertyName("at")] public float[] At { get; init; } = [0, 0];

    /// <summary>Pictures that take each other's place: "plain", "laugh", "festive-laugh".</summary>
    [JsonPropertyName("files")] public Dictionary<string, string> Files { get; init; } = [];
}

public sealed record PuppetPose
{
    [JsonPropertyName("seconds")] public float Seconds { get; init; }

    [JsonPropertyName("loop")] public bool Loop { get; init; }

    /// <summary>By part.</summary>
    [JsonPropertyName("keys")] public Dictionary<string, PuppetKey[]> Keys { get; init; } = [];

    [JsonPropertyName("moments")] public PuppetMoment[] Moments { get; init; } = [];
}

/// <summary>Where a part is at a time. Degrees are clockwise.</summary>
public sealed record PuppetKey
{
    [JsonPropertyName("t")] public float Time { get; init; }

    [JsonPropertyName("turn")] public float Turn { get; init; }

    [JsonPropertyName("x")] public float X { get; init; }

    [JsonPropertyName("y")] public float Y { get; init; }

    [JsonPropertyName("sx")] public float ScaleX { get; init; } = 1;

    [JsonPropertyName("sy")] public float ScaleY { get; init; } = 1;

    /// <summary>The face from here to the next key; null for the usual one.</summary>
    [JsonPropertyName("face")] public string? Face { get; init; }
}

/// <summary>Something that happens within a pose, such as a step that can be heard.</summary>
public sealed record PuppetMoment
{
    [JsonPropertyName("t")] public float Time { get; init; }

    [JsonPropertyName("name")] public string Name { get; init; } = "";
}
