using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace QuietPieces.Game.Core;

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

    /// <summary>9,999, then 12.35K.</summary>
    public static string FormatNumber(double value)
    {
        if (value < 10_000) return value.ToString("N0", CultureInfo.CurrentCulture);
        int count = 0;
        for (; value >= 1000 && count < 3; count++) value /= 1000;
        string text = value.ToString("N2", CultureInfo.CurrentCulture), separator = CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator;
        if (text.Contains(separator)) text = text.TrimEnd('0').TrimEnd(separator[0]);
        if (text.Length > 5) text = text[..5];
        return text + new[] { "", "K", "M", "B" }[count];
    }
}

/// <summary>Chance, from the one source.</summary>
public static class RandomUtils
{
    /// <summary>Every element leaves its place.</summary>
    public static void Shuffle<T>(T[] list)
    {
        for (int i = 0; i < list.Length - 1; i++)
        {
            int j = Dice.Random.Next(i + 1, list.Length);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
