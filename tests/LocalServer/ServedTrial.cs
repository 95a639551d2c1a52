using System.Text.Json;

namespace QuietPieces.Serving;

/// <summary>The trial service: checks who asks, and hands out one feature with the records that were typed.</summary>
public sealed class ServedTrial(string key = ServedTrial.Key) : IServed
{
    /// <summary>What --server signs with.</summary>
    public const string Key = "quiet-pieces-try";

    private readonly List<string> _records = [];

    /// <summary>Instead of the records: any answer at all.</summary>
    public string? Reply { get; set; }

    /// <summary>The last request that was signed as it should be.</summary>
    public string Request { get; private set; } = "";

    /// <summary>Which variant is handed out. One that begins with "comb" is only for new players.</summary>
    public string Variant => $"comb{_records.Count}";

    public void Try(string record)
    {
        lock (_records) _records.Add(record);
    }

    public Answer? Answer(Asked asked)
    {
        if (asked.Path != "/trial") return null;
        if (SignedForm.Read(asked.Text, key) is not var (request, fits)) return Serving.Answer.Json("""{"meta":{"code":400}}""", 400);
        if (!fits) return Serving.Answer.Json("""{"meta":{"code":403}}""", 403);
        Request = request;
        return Serving.Answer.Json(Reply ?? Features());
    }

    /// <summary>"try csvname:config_game.csv@key:sound_volume@@value:0.2".</summary>
    public string? Take(string line)
    {
        if (!line.StartsWith("try ", StringComparison.Ordinal)) return null;
        Try(line[4..].Trim());
        return "Whoever starts the game for the first time, with an empty data folder, gets this";
    }

    private string Features()
    {
        lock (_records)
        {
            var supports = _records.Select(static (record, i) => (Name: $"x_{i + 1}", Support: new { values = new[] { record }, type = "string" })).ToDictionary(static s => s.Name,
                static s => s.Support);
            object[] features = _records.Count == 0 ? [] : [new { FeatureId = "f1", CombId = Variant, FeatureType = "permanent", Supports = supports }];
            return JsonSerializer.Serialize(new
            {
                data = new { Blob = new { ServerTimestamp = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() }, Features = features },
                meta = new { code = 200 },
            });
        }
    }
}
