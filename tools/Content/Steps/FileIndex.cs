using System.Text;
using System.Text.Json;

namespace QuietPieces.Content;

/// <summary>Tells the game which files of pictures and scenes ship, so that it asks no server for them.</summary>
internal static class FileIndex
{
    /// <summary>The other kinds are named after their folders.</summary>
    private static readonly Dictionary<string, string> Kinds = new() { ["story"] = "RescueGame", ["covers"] = "Category", ["books"] = "Story" };

    public static void Add(Workshop shop, IEnumerable<string> files)
    {
        var index = files.Order(StringComparer.Ordinal).Select(static f => f.Split('/')).GroupBy(static f => f[0])
            .ToDictionary(static g => Kinds.GetValueOrDefault(g.Key, g.Key), static g => g.ToDictionary(static f => f[1], _ => g.Key));
        string json = JsonSerializer.Serialize(index);
        shop.Add("LocalConfig/stream_files_json.json", json, () => Encoding.UTF8.GetBytes(json));
    }
}
