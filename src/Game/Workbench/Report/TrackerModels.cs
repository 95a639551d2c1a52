using System.Text.Json.Serialization;

namespace QuietPieces.Game.Workbench;

/// <summary>Where the lists of people, versions and priorities come from. It lies in the data folder, and never in what ships.</summary>
public sealed record Tracker(
    [property: JsonPropertyName("address")] string Address, [property: JsonPropertyName("account")] string Account,
    [property: JsonPropertyName("project")] string Project, [property: JsonPropertyName("password")] string Password = "")
{
    public bool IsUsable => Uri.TryCreate(Address, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps && Account is { Length: > 0 } && Project is { Length: > 0 };
}

public sealed record UserModel(
    [property: JsonPropertyName("key")] string Key, [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("emailAddress")] string EmailAddress);

public sealed record VersionModel([property: JsonPropertyName("id")] string Id, [property: JsonPropertyName("name")] string Name);

public sealed record PriorityModel([property: JsonPropertyName("id")] string Id, [property: JsonPropertyName("name")] string Name);

/// <summary>The report that is being written.</summary>
public sealed record IssueField
{
    public string Project { get; init; } = "UPIM";

    public string Summary { get; init; } = "TestError";

    public string Description { get; init; } = "xxx";

    public string? IssueType { get; init; }

    public string Priority { get; init; } = "P2";

    public string? Assignee { get; init; }

    public string? Reporter { get; init; }

    public string? Version { get; init; }

    public string? FixVersion { get; init; }
}
