using System.Text.Json;

namespace QuietPieces.Base.Tables;

/// <summary>The list of a set of tables: its version, and the sum of each file. Everything else in it is ignored.</summary>
public sealed class IndexJsonModel
{
    private const string Ending = ".csv";

    public IndexJsonDataModel? Data { get; private set; }

    /// <summary>By file name, in the order of the list.</summary>
    public Dictionary<string, IndexJsonFileItem>? ResDic { get; private set; }

    /// <summary>Null, with a report, for what is no list.</summary>
    public static IndexJsonModel? ParseIndexJsonModel(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        var model = Read(text, out var fault);
        if (fault is not null) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Json, "ParseIndexJsonModel fail", fault, new() { ["jsonStr"] = Shortened(text) }, FatalLevel.Unnoticeable);
        else if (model is null) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Json, "ParseIndexJsonModel error", new() { ["jsonStr"] = Shortened(text) }, FatalLevel.Normal);
        return model;
    }

    /// <summary>Null for what is no list, and why, for the report.</summary>
    internal static IndexJsonModel? Read(string text, out Exception? fault)
    {
        fault = null;
        try
        {
            using var json = JsonDocument.Parse(text);
            return ParseIndexJson(json.RootElement);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException)
        {
            fault = e;
            return null;
        }
    }

    internal void Keep(Func<string, bool> isKept)
    {
        foreach (string name in ResDic!.Keys.Where(name => !isKept(name)).ToArray()) ResDic.Remove(name);
    }

    /// <summary>As a list that can be read again.</summary>
    internal string ToJson() => JsonSerializer.Serialize(new
    {
        Data = new { version = Data!.Version }, Resource = ResDic!.ToDictionary(static file => file.Key, static file => new { md5 = file.Value.Md5 }),
    });

    /// <summary>What goes along with a report: an error page may be long.</summary>
    internal static string Shortened(string text) => text.Length <= 1000 ? text : text[..1000];

    private static IndexJsonModel? ParseIndexJson(JsonElement root)
    {
        if (root.ValueKind != JsonValueKind.Object) return null;
        var model = new IndexJsonModel();
        foreach (var member in root.EnumerateObject())
        {
            if (member.NameEquals("Data")) model.Data = new IndexJsonDataModel(Inner(member.Value, "version") is { } version ? version.GetInt32() : 0);
            else if (member.NameEquals("Resource")) model.ResDic = ParseIndexJsonResPart(member.Value);
        }

        return model.Data is null ? null : model;
    }

    /// <summary>A name becomes part of a path later on, so only plain file names count.</summary>
    private static Dictionary<string, IndexJsonFileItem> ParseIndexJsonResPart(JsonElement files)
    {
        var items = new Dictionary<string, IndexJsonFileItem>();
        foreach (var file in files.EnumerateObject())
        {
            if (!file.Name.EndsWith(Ending, StringComparison.Ordinal) || file.Name.AsSpan().ContainsAny('/', '\\', ':') || file.Value.ValueKind == JsonValueKind.Null) continue;
            items[file.Name] = new IndexJsonFileItem(Inner(file.Value, "md5")?.GetString() ?? "");
        }

        return items;
    }

    private static JsonElement? Inner(JsonElement element, string name)
    {
        foreach (var member in element.EnumerateObject())
        {
            if (member.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) return member.Value;
        }

        return null;
    }
}

public sealed record IndexJsonDataModel(int Version);

/// <summary>Md5 is the sum of the file's text, in letters of any case.</summary>
public sealed record IndexJsonFileItem(string Md5)
{
    public bool IsSame(IndexJsonFileItem other) => Md5.Equals(other.Md5, StringComparison.OrdinalIgnoreCase);

    public bool Fits(string text) => QelCSVUtil.MD5EncryptString(text).Equals(Md5, StringComparison.OrdinalIgnoreCase);

    /// <summary>False also for a file that isn't there, or can't be read.</summary>
    public bool FitsFile(string path)
    {
        try
        {
            return File.Exists(path) && Fits(File.ReadAllText(path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
