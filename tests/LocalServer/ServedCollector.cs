using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace QuietPieces.Serving;

/// <summary>An event that arrived.</summary>
/// <param name="Id">No two events share it. Adverts have none.</param>
/// <param name="Fields">What the event says of itself, as written.</param>
public sealed record CollectedEvent(string Name, string Id, string Time, IReadOnlyDictionary<string, string> Fields)
{
    public override string ToString() => $"{Time}  {Name}  {string.Join("  ", Fields.Select(static f => $"{f.Key}={f.Value}"))}";
}

/// <summary>Collects what players do: opens sealed batches, checks the signature of those of a trial, and answers as it is told.</summary>
public sealed class ServedCollector(string key = ServedTrial.Key) : IServed
{
    /// <summary>With these begins what every event says.</summary>
    private static readonly string[] Common = ["today_complete_classic", "today_enter_1"];
    private static readonly string[] Known = ["action", "ActionName", "event_name", "event_id", "log_time", "event_time"];
    private readonly List<CollectedEvent> _events = [];

    /// <summary>Any thread: in the order in which they happened.</summary>
    public event Action<CollectedEvent>? Collected;

    public int Status { get; set; } = 200;

    /// <summary>Behind the status.</summary>
    public string Reply { get; set; } = "{}";

    /// <summary>So far; those of a refused batch don't count.</summary>
    public CollectedEvent[] Events
    {
        get
        {
            lock (_events) return [.. _events];
        }
    }

    public Answer? Answer(Asked asked)
    {
        bool trial = asked.Path == "/actions";
        if (!trial && asked.Path != "/events" && !asked.Path.StartsWith("/collector/", StringComparison.Ordinal)) return null;
        if ((trial ? SignedForm.Read(asked.Text, key) is (var text, true) ? text : null : Opened(asked.Text)) is not { } batch) return Serving.Answer.Text("That isn't sealed with our key", 400);
        if (Status is < 200 or >= 300) return Serving.Answer.Text(Reply, Status);
        var events = Read(batch);
        lock (_events) _events.AddRange(events);
        events.ForEach(e => Collected?.Invoke(e));
        return Serving.Answer.Json(Reply, Status);
    }

    /// <summary>"answer 500".</summary>
    public string? Take(string line)
    {
        if (!line.StartsWith("answer ", StringComparison.Ordinal)) return null;
        if (!int.TryParse(line.AsSpan(7), out int status) || status is < 200 or > 599) return "An answer is a number from 200 to 599";
        Status = status;
        return $"Whoever sends events hears {status} from now on";
    }

    private static List<CollectedEvent> Read(string batch)
    {
        using var json = JsonDocument.Parse(batch);
        var root = json.RootElement;
        if (!root.TryGetProperty("events", out var list) && !root.TryGetProperty("Actions", out list)) return [Event(root)];
        // The newest comes first.
        return [.. list.EnumerateArray().Select(Event).Reverse()];
    }

    private static CollectedEvent Event(JsonElement record)
    {
        string Text(params string[] names) => names.Select(name => record.TryGetProperty(name, out var value) ? value.ToString() : "").FirstOrDefault(static text => text.Length > 0) ?? "";
        var own = record.EnumerateObject().TakeWhile(static f => !Common.Contains(f.Name)).Where(static f => !Known.Contains(f.Name));
        string name = Text("action", "ActionName", "event_name"), time = Text("log_time", "event_time");
        // Adverts count milliseconds.
        if (long.TryParse(time, out long ms)) time = DateTimeOffset.FromUnixTimeMilliseconds(ms).ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);
        return new CollectedEvent(name.Length > 0 ? name : "a device", Text("event_id"), time, own.ToDictionary(static f => f.Name, static f => f.Value.ToString()));
    }

    private string? Opened(string body)
    {
        try
        {
            using var aes = Aes.Create();
            aes.Key = Encoding.ASCII.GetBytes(key);
            return Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(body), PaddingMode.PKCS7));
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            return null;
        }
    }
}
