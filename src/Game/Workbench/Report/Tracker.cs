using System.Text.Json.Serialization;

namespace QuietPieces.Game.Workbench;

/// <summary>Where the lists of people, versions and priorities come from. It lies in the data folder, and never in what ships.</summary>
public sealed record Tracker(
    [property: JsonPropertyName("address")] string Address, [property: JsonPropertyName("account")] string Account,
    [property: JsonPropertyName("project")] string Project, [property: JsonPropertyName("password")] string Password = "")
{
    public bool IsUsable => Uri.TryCreate(Address, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps && Account is { Length: > 0 } && Project is { Length: > 0 };
}
