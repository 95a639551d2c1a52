using System.Text;

namespace QuietPieces.Serving;

/// <summary>One thing that the server knows: some paths, and lines that a person may type.</summary>
public interface IServed
{
    /// <summary>The server's own address, before anybody asks.</summary>
    void Begin(string address) { }

    /// <summary>Null for somebody else's path. Called by several requests at once.</summary>
    Answer? Answer(Asked asked);

    /// <summary>What a typed line did, in words; null for somebody else's line.</summary>
    string? Take(string line);
}

/// <summary>A request, as it came.</summary>
public sealed record Asked(string Method, string Path, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    public string Text => Encoding.UTF8.GetString(Body);
}

public sealed record Answer(byte[] Body, string Type = "application/octet-stream", int Status = 200)
{
    public Dictionary<string, string> Headers { get; init; } = [];

    public static Answer NotFound { get; } = Text("There is nothing here", 404);

    public static Answer Json(string text, int status = 200) => new(Encoding.UTF8.GetBytes(text), "application/json; charset=utf-8", status);

    public static Answer Text(string text, int status = 200) => new(Encoding.UTF8.GetBytes(text), "text/plain; charset=utf-8", status);
}

/// <summary>What goes wrong with the answers of one path.</summary>
/// <param name="Status">An error page instead of the answer.</param>
/// <param name="Location">Where that page leads.</param>
/// <param name="CutAt">The connection breaks behind so many bytes.</param>
/// <param name="Late">Seconds until it comes; infinity: when the path is mended.</param>
public sealed record Fault(int Status = 200, int? CutAt = null, double Late = 0, string? Location = null);
