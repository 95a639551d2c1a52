using System.Net;

namespace QuietPieces.Base.Spare;

public static class ProxyUtility
{
    /// <summary>How this computer reaches the web.</summary>
    public static IWebProxy GetSystemProxy() => HttpClient.DefaultProxy;
}
