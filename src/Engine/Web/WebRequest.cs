namespace QuietPieces.Engine;

public enum WebResult
{
    Working,
    Success,
    ConnectionError,
    StatusError,
    DataError,
}

/// <summary>http, https and file addresses alike. What it reports changes only between frames.</summary>
public sealed class WebRequest : Wait, IDisposable
{
    private WebRequest()
    {
    }

    public override bool Done => throw new NotImplementedException();

    public int TimeoutSeconds { get; set; }

    public WebReceiver Receiver { get; set; } = null!;

    public int Status => throw new NotImplementedException();

    public float Progress => throw new NotImplementedException();

    public string Error => throw new NotImplementedException();

    public byte[] Bytes => throw new NotImplementedException();

    public string Text => throw new NotImplementedException();

    public WebResult Result => throw new NotImplementedException();

    public static WebRequest Get(string url) => throw new NotImplementedException();

    public static WebRequest Post(string url, byte[] body, string type) => throw new NotImplementedException();

    public void Header(string name, string value) => throw new NotImplementedException();

    public string? ResponseHeader(string name) => throw new NotImplementedException();

    public WebRequest Send() => throw new NotImplementedException();

    public void Abort() => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}

/// <summary>Where the bytes go. The ready ones work off the main thread, your own runs on it.</summary>
public abstract class WebReceiver
{
    public virtual float Progress => 0;

    public static WebReceiver ToMemory() => throw new NotImplementedException();

    public static WebReceiver ToFile(string path, bool deleteOnAbort) => throw new NotImplementedException();

    public static WebReceiver ToTexture() => throw new NotImplementedException();

    public virtual void OnLength(long bytes) { }

    /// <summary>False ends the request with a data error.</summary>
    public abstract bool OnData(ReadOnlySpan<byte> data);

    public virtual void OnComplete() { }
}

internal static class WebRequests
{
    /// <summary>Lets every request report what has come since the last frame.</summary>
    public static void HandOver()
    {
    }
}
