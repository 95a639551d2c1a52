using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_ui_motion: a named feedback and the resources that it plays.</summary>
public sealed class ConfigUiMotionRawMeta : IPrimaryKey
{
    [JsonPropertyName("motion"), Unique] public string MotionName { get; set; } = "";

    /// <summary>Numbers with bars between; empty for none.</summary>
    [JsonPropertyName("id")] public string ResourceIds { get; set; } = "";

    [JsonPropertyName("motion_des")] public string MotionDescription { get; set; } = "";

    [JsonPropertyName("id_des")] public string IdDescription { get; set; } = "";

    public object GetKey() => MotionName;
}
