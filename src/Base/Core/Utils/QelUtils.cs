using System.Security.Cryptography;
using System.Text;

namespace QuietPieces.Base.Core;

/// <summary>Small helpers that many pages need.</summary>
public static class QelUtils
{
    public static string cacheFolderPath => Path.Combine(Platform.Shell.CacheFolder, "imgCache");

    /// <summary>Names from tables and servers never lead out of the cache.</summary>
    public static string GetCacheFilePath(string saveFilName)
    {
        string full = Path.GetFullPath(Path.Combine(cacheFolderPath, saveFilName));
        if (full.StartsWith(Path.GetFullPath(cacheFolderPath) + Path.DirectorySeparatorChar, StringComparison.Ordinal)) return full;
        string last = saveFilName.Replace('\\', '/').Split('/')[^1];
        return Path.Combine(cacheFolderPath, last is ".." or "." or "" ? "_" : last);
    }

    public static string? GetFileNameFromUrl(string? url) => string.IsNullOrEmpty(url) ? null : url[(url.LastIndexOf('/') + 1)..];

    public static bool IsNetworkAvailable() => Platform.Shell.Network != Reachability.None;

    /// <summary>The label of a number among ascending bounds: "&lt;1", "1~5", "10+".</summary>
    public static string numBetween(int num, params int[] args)
    {
        if (num < args[0]) return $"<{args[0]}";
        for (int i = 1; i < args.Length; i++)
        {
            if (num < args[i]) return $"{args[i - 1]}~{args[i]}";
        }

        return $"{args[^1]}+";
    }

    /// <summary>Whole percent; begun is at least 1, and only complete is 100.</summary>
    public static float Calculate2DecimalProgress(int progressCount, int total)
    {
        if (progressCount < 1) return 0;
        return progressCount >= total ? 100 : Math.Max(1, progressCount * 100 / total);
    }

    /// <summary>Stable: equals keep their order.</summary>
    public static void InsertionSort<T>(IList<T> list, Comparison<T> comparison)
    {
        ArgumentNullException.ThrowIfNull(list);
        ArgumentNullException.ThrowIfNull(comparison);
        for (int i = 1; i < list.Count; i++)
        {
            var item = list[i];
            int at = i;
            for (; at > 0 && comparison(item, list[at - 1]) < 0; at--) list[at] = list[at - 1];
            list[at] = item;
        }
    }

    /// <summary>The whole picture at a path as a sprite that can be stretched between its borders.</summary>
    public static Sprite? CreateSprite(string path, Edges border) => StaticResourceLoader.Load<Texture>(path) is { } texture ? new Sprite(texture) { Border = border } : null;

    /// <summary>A new pivot, and everything stays where it was.</summary>
    public static void SetPivotAndPos(RectTransform target, Vector2 targetPivot)
    {
        var moved = targetPivot - target.Pivot;
        if (moved.LengthSquared() < 1e-10f) return;
        target.Pivot = targetPivot;
        target.AnchoredPosition += moved * target.Rect.Size;
    }

    /// <summary>What ships with the game counts as present.</summary>
    public static bool FileExists(string des) => File.Exists(des) || FileAddress.IsShipped(des);

    public static bool UrlIsFileType(string url) => FileAddress.IsFile(url) || FileAddress.IsShipped(url);

    /// <summary>With exactly one slash between them.</summary>
    public static string CombineUrl(string uri1, string uri2) => uri1.TrimEnd('/') + "/" + uri2.TrimStart('/');

    public static string MD5EncryptString(string str) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(str)));

    /// <summary>PageShowTime is page_show_time, ABTest is a_b_test.</summary>
    public static string UpperCamelToUnderline(string originStr)
    {
        var text = new StringBuilder(originStr.Length + 4);
        foreach (char c in originStr)
        {
            if (c is >= 'A' and <= 'Z' && text.Length > 0) text.Append('_');
            text.Append(c is >= 'A' and <= 'Z' ? (char)(c + ' ') : c);
        }

        return text.ToString();
    }
}
