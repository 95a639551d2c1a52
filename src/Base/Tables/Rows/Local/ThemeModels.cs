using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_ui_group: colours of a group of things, for each edition: one, or several with a bar between.</summary>
public sealed class ThemeModels : IPrimaryKey
{
    [JsonPropertyName("ui_group"), Unique] public string Id { get; set; } = "";

    [JsonPropertyName("type")] public string Type { get; set; } = "";

    public string vantor01 { get; set; } = "";

    public string vantor02 { get; set; } = "";

    public string vantor03 { get; set; } = "";

    public string vantor05 { get; set; } = "";

    public string vantor06 { get; set; } = "";

    public string vantor07 { get; set; } = "";

    public object GetKey() => Id;
}
