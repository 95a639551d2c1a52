namespace QuietPieces.Base.Downloads;

/// <summary>What a request is for. Two that ask for one address share its transfer and its picture.</summary>
public sealed class RequestKey : IEquatable<RequestKey>
{
    public RequestKey(string? rawUrl, string? rawDes)
    {
        (RawUrl, RawDes) = (rawUrl ?? "", rawDes ?? "");
        // What is there already is read where it lies.
        AbsoluteUri = RawDes.Length > 0 && (IsUrlLocal || DesFileReady) ? FileAddress.From(RawDes) : Normalise(RawUrl);
    }

    public string RawUrl { get; }

    public string RawDes { get; }

    /// <summary>An address that can't be understood stays as it is, and its request fails.</summary>
    public string AbsoluteUri { get; }

    public string Key => AbsoluteUri;

    public bool IsUrlLocal => RawUrl.Length == 0;

    public bool DesFileReady => RawDes.Length > 0 && File.Exists(RawDes);

    public bool IsUrlStreaming => FileAddress.IsShipped(RawUrl);

    /// <summary>The address if there is one, else that of the file.</summary>
    public static string BuildKey(string? url, string? des) => !string.IsNullOrEmpty(url) ? url : string.IsNullOrEmpty(des) ? "" : FileAddress.From(des);

    public bool Equals(RequestKey? other) => other is not null && other.AbsoluteUri == AbsoluteUri;

    public override bool Equals(object? obj) => Equals(obj as RequestKey);

    public override int GetHashCode() => AbsoluteUri.GetHashCode();

    private static string Normalise(string url) => Uri.TryCreate(url, UriKind.Absolute, out var uri) && !uri.IsFile ? uri.AbsoluteUri : url;
}
