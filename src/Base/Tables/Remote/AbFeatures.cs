using System.Text.Json;

namespace QuietPieces.Base.Tables;

/// <summary>A feature, and which variant of it the player has. Variants that are being tried begin with "comb".</summary>
public sealed record FeatureModel
{
    public const string Tried = "comb";

    public string? FeatureId { get; init; }

    public string? CombId { get; init; }

    public string? FeatureType { get; init; }

    public Dictionary<string, Support?>? Supports { get; init; }
}

/// <summary>Values that come along with a variant. Some are records for the tables.</summary>
public sealed record Support
{
    public JsonElement[]? values { get; init; }

    public string? type { get; init; }
}

/// <summary>The features that ship, each with its usual variant.</summary>
public sealed record RootModel
{
    public int AbtestCode { get; init; }

    public string? AbconfigId { get; init; }

    public FeatureModel?[]? Features { get; init; }
}

public sealed record ResponseRootModel
{
    public ResponseDataModel? data { get; init; }

    public ResponseMetaModel? meta { get; init; }
}

public sealed record ResponseDataModel
{
    public Blob? Blob { get; init; }

    public FeatureModel?[]? Features { get; init; }
}

/// <summary>ServerTimestamp is in milliseconds since 1970.</summary>
public sealed record Blob
{
    public long ServerTimestamp { get; init; }
}

public sealed record ResponseMetaModel
{
    public int code { get; init; }
}
