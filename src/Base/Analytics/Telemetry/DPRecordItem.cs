using System.Text.Json;

namespace QuietPieces.Base.Analytics;

/// <summary>A record as it waits in a file.</summary>
/// <param name="logtime">UTC of the moment when it was put there.</param>
/// <param name="content">Its fields, written as a text of their own.</param>
public readonly record struct DPRecordItem(string logtime, string content)
{
    public static DPRecordItem Read(string text)
    {
        using var json = JsonDocument.Parse(text);
        return new DPRecordItem(json.RootElement.GetProperty(nameof(logtime)).GetString() ?? "", json.RootElement.GetProperty(nameof(content)).GetString() ?? "");
    }

    public string Write() => RecordJson.WriteShort(new Dictionary<string, object?> { [nameof(logtime)] = logtime, [nameof(content)] = content });
}
