using System.IO.Compression;

namespace QuietPieces.Base.Core;

/// <summary>Unpacks an archive entry by entry. An entry that would land outside of the folder ends it.</summary>
public static class ZipWrapper
{
    public static bool UnzipFile(string? filePath, string? outputPath, string? password, UnzipCallback? unzipCallback)
    {
        if (string.IsNullOrEmpty(filePath)) return End(unzipCallback, false, "filePath is null");
        if (string.IsNullOrEmpty(outputPath)) return End(unzipCallback, false, "outputPath is null");
        try
        {
            return UnzipFile(File.OpenRead(filePath), outputPath, password, unzipCallback);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return Fail(unzipCallback, e);
        }
    }

    /// <summary>Closes the stream.</summary>
    public static bool UnzipFile(Stream? inputStream, string outputPath, string? password, UnzipCallback? unzipCallback)
    {
        if (inputStream is null) return End(unzipCallback, false, "inputStream is null");
        using var stream = inputStream;
        if (!string.IsNullOrEmpty(password)) return End(unzipCallback, false, "archives with a password can't be read");
        Directory.CreateDirectory(outputPath);
        using var archive = new ZipArchive(stream, ZipArchiveMode.Read);
        foreach (var entry in archive.Entries)
        {
            if (entry.FullName.Length == 0 || unzipCallback?.OnPreUnzip(entry) == false) continue;
            try
            {
                Write(entry, outputPath);
            }
            catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                return Fail(unzipCallback, e);
            }

            if (!IsFolder(entry)) unzipCallback?.OnPostUnzip(entry);
        }

        return End(unzipCallback, true, "success");
    }

    private static bool IsFolder(ZipArchiveEntry entry) => entry.FullName.EndsWith('/');

    private static void Write(ZipArchiveEntry entry, string outputPath)
    {
        string root = QelFileUtil.Below(outputPath), target = Path.GetFullPath(Path.Combine(root, entry.FullName));
        if (!target.StartsWith(root, StringComparison.Ordinal)) throw new InvalidDataException($"{entry.FullName} leads out of the folder");
        if (IsFolder(entry)) Directory.CreateDirectory(target);
        else entry.ExtractToFile(target, overwrite: true);
    }

    private static bool Fail(UnzipCallback? callback, Exception e)
    {
        Engine.Log.Error($"[ZipUtility.UnzipFile]: {e}");
        return End(callback, false, e.Message);
    }

    private static bool End(UnzipCallback? callback, bool result, string msg)
    {
        callback?.OnFinished(result, msg);
        return result;
    }
}

/// <summary>Hears of each entry, and once of the end.</summary>
public class UnzipCallback(string filePath, string outputPath)
{
    public string FilePath { get; } = filePath;

    public string OutputPath { get; } = outputPath;

    /// <summary>False leaves the entry out.</summary>
    public virtual bool OnPreUnzip(ZipArchiveEntry entry) => true;

    public virtual void OnPostUnzip(ZipArchiveEntry entry) { }

    public virtual void OnFinished(bool result, string msg) { }
}
