using System.Text;

namespace QuietPieces.Base.Core;

public readonly record struct WriteResult(bool Success, Exception? Error);

/// <summary>Files of the game. What is asked for one path runs in its order; different paths run side by side.</summary>
public static partial class QelFileUtil
{
    private static readonly Dictionary<string, Task> s_fileTasks = [];

    static QelFileUtil() => Statics.OnReset(WaitForAll);

    /// <summary>On the main thread, with what went wrong.</summary>
    public static ShareEvent<Exception> StorageFailed { get; } = ShareEvent.BuildEvent<Exception>("QelFileUtil");

    public static string RootPersistentDataPath() => Platform.Shell.DataFolder;

    public static string InternalPersistentDataPath() => Path.Combine(Platform.Shell.DataFolder, "files");

    /// <summary>How the full path of everything in this folder begins.</summary>
    public static string Below(string folder) => Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;

    public static void DeleteFile(string? path)
    {
        if (!string.IsNullOrEmpty(path)) File.Delete(path);
    }

    public static void DeleteFolder(string? folder)
    {
        if (!string.IsNullOrEmpty(folder) && Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    public static Task<bool> DeleteFolderAsync(string folderPath) => Chain(folderPath, () =>
    {
        DeleteFolder(folderPath);
        return true;
    }, () => !Directory.Exists(folderPath));

    public static Task<bool> DeleteFileAsync(string filePath) => Chain(filePath, () =>
    {
        // Deleting in a folder that isn't there would be an error.
        if (File.Exists(filePath)) File.Delete(filePath);
        return true;
    }, () => !File.Exists(filePath));

    public static Task<string?> ReadAllTextAsync(string filePath) => Chain(filePath, () => File.Exists(filePath) ? File.ReadAllText(filePath, Encoding.UTF8) : null, () => null);

    public static Task<byte[]?> ReadAllBytesAsync(string filePath) => Chain(filePath, () => File.Exists(filePath) ? File.ReadAllBytes(filePath) : null, () => null);

    public static Task<WriteResult> WriteAllTextAsync(string filePath, string data) => WriteAllBytesAsync(filePath, [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(data)]);

    /// <summary>The old file or the new one, never half of it.</summary>
    public static Task<WriteResult> WriteAllBytesAsync(string filePath, byte[] data)
    {
        Exception? fault = null;
        return Chain(filePath, () =>
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(filePath)!);
                string beside = filePath + ".new";
                File.WriteAllBytes(beside, data);
                File.Move(beside, filePath, overwrite: true);
                return new WriteResult(true, null);
            }
            catch (Exception e)
            {
                fault = e;
                throw;
            }
        }, () => new WriteResult(false, fault));
    }

    /// <summary>Waits for what is still being written.</summary>
    public static void WaitForAll()
    {
        Task[] open;
        lock (s_fileTasks) open = [.. s_fileTasks.Values];
        Task.WaitAll(open, TimeSpan.FromSeconds(3));
        lock (s_fileTasks) s_fileTasks.Clear();
    }

    /// <summary>Waits for what is open on one path.</summary>
    public static void WaitFor(string filePath)
    {
        Task? open;
        lock (s_fileTasks) s_fileTasks.TryGetValue(filePath, out open);
        open?.Wait();
    }

    private static Task<T> Chain<T>(string path, Func<T> work, Func<T> onFailure)
    {
        T Run()
        {
            try
            {
                return work();
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Lib, "File System Exception", null, new() { ["Exception"] = e.ToString(), ["Path"] = path }, FatalLevel.Normal);
                Loom.QueueOnMainThread(() => StorageFailed.Raise(e));
                return onFailure();
            }
        }

        lock (s_fileTasks)
        {
            var task = s_fileTasks.TryGetValue(path, out var before)
                ? before.ContinueWith(_ => Run(), TaskScheduler.Default)
                : Task.Run(Run);
            s_fileTasks[path] = task;
            task.ContinueWith(done =>
            {
                lock (s_fileTasks)
                {
                    if (s_fileTasks.TryGetValue(path, out var last) && last == done) s_fileTasks.Remove(path);
                }
            }, TaskScheduler.Default);
            return task;
        }
    }
}
