using System.Text.Json.Serialization;

namespace QuietPieces.Base.Tables;

/// <summary>What a developer writes into the form for a fault.</summary>
public sealed class IssueField
{
    public string Project { get; set; } = "QUIET";

    public string Summary { get; set; } = "TestError";

    public string Description { get; set; } = "xxx";

    public string IssueType { get; set; } = "";

    public string Priority { get; set; } = "P2";

    public string Assignee { get; set; } = "";

    public string Reporter { get; set; } = "";

    public string Version { get; set; } = "";

    public string FixVersion { get; set; } = "";
}

/// <summary>A kind of issue, as the tracker names it.</summary>
public sealed class IssueType
{
    public string Self { get; set; } = "";

    public string ID { get; set; } = "";

    public string Description { get; set; } = "";

    public string IconUrl { get; set; } = "";

    public string Name { get; set; } = "";

    public bool Subtask { get; set; }
}

/// <summary>The tracker's answer to a new issue.</summary>
public sealed class IssueCreated
{
    [JsonPropertyName("id")] public string ID { get; set; } = "";

    [JsonPropertyName("key")] public string Key { get; set; } = "";

    [JsonPropertyName("self")] public string Self { get; set; } = "";
}

public sealed class ResponseUserData
{
    [JsonPropertyName("list")] public List<UserModel> UserModels { get; set; } = [];
}

public sealed class UserModel
{
    [JsonPropertyName("key")] public string Key { get; set; } = "";

    [JsonPropertyName("name")] public string Name { get; set; } = "";

    [JsonPropertyName("emailAddress")] public string EmailAddress { get; set; } = "";
}

public sealed class ResponseVersionData
{
    [JsonPropertyName("list")] public List<VersionModel> VersionModels { get; set; } = [];
}

public sealed class VersionModel
{
    [JsonPropertyName("id")] public string Id { get; set; } = "";

    [JsonPropertyName("name")] public string Name { get; set; } = "";
}

public sealed class ResponsePriorityData
{
    [JsonPropertyName("list")] public List<PriorityModel> PriorityModels { get; set; } = [];
}

public sealed class PriorityModel
{
    [JsonPropertyName("id")] public string Id { get; set; } = "";

    [JsonPropertyName("name")] public string Name { get; set; } = "";
}
