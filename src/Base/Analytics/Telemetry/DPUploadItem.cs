using System.Text.Json;

namespace QuietPieces.Base.Analytics;

/// <summary>Something on its way to a collector.</summary>
/// <param name="tag">The kit that it comes from.</param>
public sealed record DPUploadItem(string url, string content, string key, IReadOnlyDictionary<string, string> headersDict, string tag)
{
    /// <summary>The key is never stored, and what stands in its place isn't read.</summary>
    public static DPUploadItem Read(string text)
    {
        using var json = JsonDocument.Parse(text);
        var root = json.RootElement;
        string tag = Text(nameof(tag));
        return new DPUploadItem(Text(nameof(url)), Text(nameof(content)), KeyOf(tag), root.GetProperty(nameof(headersDict)).Deserialize<Dictionary<string, string>>() ?? [], tag);

        string Text(string name) => root.GetProperty(name).GetString() ?? "";
    }

    public string Write() => RecordJson.WriteShort(new Dictionary<string, object?>
    {
        [nameof(url)] = url, [nameof(content)] = content, [nameof(key)] = "", [nameof(headersDict)] = headersDict.ToDictionary(static h => h.Key, static object? (h) => h.Value), [nameof(tag)] = tag,
    });

    private static string KeyOf(string tag)
    {
        var settings = QelAppCnfManager.GetInstance();
        return tag switch
        {
            PmRecordKit.KitId or DevErrorKit.KitId => settings.ES_Secret,
            GEDeviceInfoKit.KitId or GEAdLogKit.KitId => settings.GE_Secret,
            AbActionKit.KitId => settings.AB_Secret,
            _ => "",
        };
    }
}
