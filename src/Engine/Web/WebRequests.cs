namespace QuietPieces.Engine;

/// <summary>All open requests. They report between frames only.</summary>
internal static class WebRequests
{
    private static readonly List<(WebRequest Request, WebTransfer Transfer)> Open = [];

    static WebRequests() => Statics.OnReset(Reset);

    /// <summary>Answers of a test, instead of the network.</summary>
    public static Func<string, WebAnswer?>? Answers { get; set; }

    /// <summary>A really asked server takes real time.</summary>
    public static bool AnyFromNetwork => Open.Exists(o => !o.Request.Done && o.Transfer.UsesNetwork);

    public static void Add(WebRequest request, WebTransfer transfer)
    {
        Open.Add((request, transfer));
        transfer.Begin(Answers);
    }

    /// <summary>Lets every request report what has come since the last frame.</summary>
    public static void HandOver()
    {
        for (int i = 0; i < Open.Count; i++)
        {
            try
            {
                Open[i].Request.HandOver();
            }
            catch (Exception e)
            {
                Log.Exception(e);
                Open[i].Request.Abort();
            }
        }

        Open.RemoveAll(static o => o.Request.Done);
    }

    /// <summary>Waits until files and test answers have come as far as they can without the main thread.</summary>
    public static void Settle()
    {
        foreach (var (_, transfer) in Open) transfer.Settle();
    }

    private static void Reset()
    {
        foreach (var (request, _) in Open) request.Abort();
        Open.Clear();
        Answers = null;
    }
}

/// <summary>What a test's server says.</summary>
/// <param name="after">Seconds of real time until it comes.</param>
/// <param name="status">404 and the like.</param>
/// <param name="cutAt">The connection breaks behind so many bytes.</param>
public sealed class WebAnswer(byte[] body, float after = 0, int status = 200, int cutAt = -1, Dictionary<string, string>? headers = null)
{
    public byte[] Body { get; } = body;

    public float After { get; } = after;

    public int Status { get; } = status;

    public int CutAt { get; } = cutAt;

    public Dictionary<string, string> Headers { get; init; } = headers ?? [];

    /// <summary>As much of the body as comes.</summary>
    internal Stream Open() => new MemoryStream(Body, 0, CutAt < 0 ? Body.Length : Math.Min(CutAt, Body.Length));
}
