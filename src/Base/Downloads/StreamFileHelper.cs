using System.Text.Json;
using System.Text.Json.Serialization;

namespace QuietPieces.Base.Downloads;

/// <summary>The files that ship with the game, by kind and name, with their addresses.</summary>
public sealed class StreamFileConfig
{
    [JsonPropertyName("pic")] public Dictionary<string, string> pic { get; set; } = [];

    [JsonPropertyName("zun")] public Dictionary<string, string> zun { get; set; } = [];

    [JsonPropertyName("Story")] public Dictionary<string, string> Story { get; set; } = [];

    /// <summary>Pictures, scrambled.</summary>
    [JsonPropertyName("ab")] public Dictionary<string, string> ab { get; set; } = [];

    [JsonPropertyName("data")] public Dictionary<string, string> data { get; set; } = [];

    [JsonPropertyName("banner")] public Dictionary<string, string> banner { get; set; } = [];

    [JsonPropertyName("Category")] public Dictionary<string, string> Category { get; set; } = [];

    [JsonPropertyName("RescueGame")] public Dictionary<string, string> RescueGame { get; set; } = [];

    [JsonPropertyName("find_diff_json")] public Dictionary<string, string> FindDiffJson { get; set; } = [];
}

/// <summary>Asked before anything is fetched from a server.</summary>
public static class StreamFileHelper
{
    public const string RelativeResPath = "LocalConfig/stream_files_json.json";
    public const string RelativeResPathWithoutSuffix = "LocalConfig/stream_files_json";
    private static StreamFileConfig? _streamFileConfig;

    static StreamFileHelper() => Statics.OnReset(static () => _streamFileConfig = null);

    public static StreamFileConfig GetConfig() => _streamFileConfig ??= Load();

    private static StreamFileConfig Load()
    {
        if (StaticResourceLoader.Load<string>(RelativeResPathWithoutSuffix) is not { } text) return new StreamFileConfig();
        var config = JsonSerializer.Deserialize<StreamFileConfig>(text) ?? new StreamFileConfig();
        string content = FileAddress.From(Path.Combine(Assets.Folder, "content"));
        foreach (var kind in new[] { config.pic, config.zun, config.Story, config.ab, config.data, config.banner, config.Category, config.RescueGame, config.FindDiffJson })
        {
            foreach (var (name, folder) in kind.ToArray())
            {
                string address = $"{content}/{folder}/{Uri.EscapeDataString(name)}";
                // What points elsewhere doesn't ship.
                if (FileAddress.IsShipped(address)) kind[name] = address;
                else kind.Remove(name);
            }
        }

        return config;
    }
}
