using System.Text.Json.Serialization;

namespace QuietPieces.Game.Tables;

/// <summary>config_ui_group: colours of a group of things.</summary>
public sealed class ThemeModels : IPrimaryKey
{
    [JsonPropertyName("ui_group")] public string Id { get; set; } = "";

    [JsonPropertyName("type")] public string Type { get; set; } = "";

    /// <summary>One colour, or several with a bar between.</summary>
    [JsonPropertyName("vantor05")] public string vantor05 { get; set; } = "";

    public object GetKey() => Id;
}
