using System.Text.Json;

namespace QuietPieces.Base.Core;

public enum FileDeleteLevel
{
    /// <summary>A few at a time.</summary>
    Normal = 1,

    /// <summary>At once.</summary>
    Powerful = 2,

    /// <summary>When the disk runs full.</summary>
    Weak = 3,
}

/// <summary>Files of our own that may go. The list outlives the game, so nothing stays behind.</summary>
public sealed class FileDelete : Singleton<FileDelete>
{
    private const int _delFilesCount = 10;
    private const float Every = 20;
    private readonly string _rootPath = Path.Combine(QelFileUtil.RootPersistentDataPath(), "FileDelete");
    private Dictionary<string, FileDeleteLevel> fileDeleteMap = [];
    private bool _isRunning;

    private string ListFile => Path.Combine(_rootPath, "NeedDeleteFiles.json");

    public override void WakeUp()
    {
        if (_isRunning) return;
        _isRunning = true;
        DelFilesNormal();
        CheckDiskAndDelFile();
    }

    /// <summary>It is to go, and isn't gone yet.</summary>
    public bool Has(string path) => fileDeleteMap.ContainsKey(path);

    public void AddFile(string path, FileDeleteLevel delLevel) => AddFiles([path], delLevel);

    public void AddFiles(IEnumerable<string> paths, FileDeleteLevel delLevel)
    {
        bool added = false;
        foreach (string path in paths) added |= File.Exists(path) && IsOurs(path) && fileDeleteMap.TryAdd(path, delLevel);
        if (!added) return;
        SaveNeedDeleteFiles();
        DelFilesForce();
    }

    /// <summary>Now, and again every 20 seconds. With what was to go at once and was still being read.</summary>
    public void DelFilesNormal()
    {
        DelFilesForce();
        DelFiles(FileDeleteLevel.Normal, _delFilesCount);
        QelCoroutineUtil.DispatchAfter(Every, DelFilesNormal);
    }

    public void DelFilesForce() => DelFiles(FileDeleteLevel.Powerful, 0);

    public void DelFilesWeak() => DelFiles(FileDeleteLevel.Weak, _delFilesCount);

    /// <summary>At most so many; 0 is all. False when there were none.</summary>
    public bool DelFiles(FileDeleteLevel delLevel, int delCount)
    {
        string[] paths = [.. fileDeleteMap.Where(f => f.Value == delLevel).Select(static f => f.Key).Take(delCount > 0 ? delCount : int.MaxValue)];
        if (paths.Length == 0) return false;
        var stuck = new HashSet<string>();
        foreach (string path in paths)
        {
            try
            {
                if (File.Exists(path)) PatientFiles.Delete(path, isPatient: false);
                fileDeleteMap.Remove(path);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // It is still being read: a later pass tries again, and meanwhile the others have their turn.
                stuck.Add(path);
                QelLog.LogTrace($"{path} can't be deleted yet: {e.Message}");
            }
        }

        if (stuck.Count > 0) fileDeleteMap = new(fileDeleteMap.OrderBy(file => stuck.Contains(file.Key)));
        SaveNeedDeleteFiles();
        return true;
    }

    public void CheckDiskAndDelFile() => Loom.QueueOnMainThread(() =>
    {
        if (FileSystemHandler.IsDiskFull()) DelFilesWeak();
    });

    /// <summary>Reads the list. The search for lost photos asks for it before files are deleted.</summary>
    protected override void OnCreate()
    {
        try
        {
            if (File.Exists(ListFile)) fileDeleteMap = JsonSerializer.Deserialize<Dictionary<string, FileDeleteLevel>>(File.ReadAllText(ListFile)) ?? [];
            // Anybody may have written into it.
            foreach (string path in fileDeleteMap.Keys.Where(static path => !IsOurs(path)).ToArray())
            {
                QelLog.LogWarning($"{path} isn't ours to delete");
                fileDeleteMap.Remove(path);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Json, "The list of files to delete can't be read", e, null, FatalLevel.Unnoticeable);
            KeepDamaged();
        }
    }

    private static bool IsOurs(string path)
    {
        try
        {
            string[] own = [QelFileUtil.RootPersistentDataPath(), QelFileUtil.InternalPersistentDataPath(), QelUtils.cacheFolderPath];
            string full = Path.GetFullPath(path);
            return Array.Exists(own, folder => full.StartsWith(QelFileUtil.Below(folder), StringComparison.Ordinal));
        }
        catch (Exception e) when (e is ArgumentException or NotSupportedException or IOException)
        {
            // No file can have this name.
            return false;
        }
    }

    /// <summary>The next list would be written over it.</summary>
    private void KeepDamaged()
    {
        try
        {
            PatientFiles.Move(ListFile, ListFile + ".damaged");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            QelLog.LogTrace($"{ListFile} can't be kept: {e.Message}");
        }
    }

    private void SaveNeedDeleteFiles()
    {
        try
        {
            Directory.CreateDirectory(_rootPath);
            string beside = ListFile + ".new";
            File.WriteAllText(beside, JsonSerializer.Serialize(fileDeleteMap));
            PatientFiles.Move(beside, ListFile);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Lib, "The list of files to delete can't be written", e, null, FatalLevel.Unnoticeable);
        }
    }
}
