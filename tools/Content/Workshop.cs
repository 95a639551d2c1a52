using System.Security.Cryptography;
using System.Text;

namespace QuietPieces.Content;

/// <summary>
/// Makes the shipped files, each only when something that it is made of has changed. Files are written beside their place and moved there,
/// and only when their bytes differ. What nothing makes any more goes.
/// </summary>
internal sealed class Workshop(string folder, string keysFile)
{
    private readonly SortedDictionary<string, (string Key, Func<byte[]> Make)> _jobs = new(StringComparer.Ordinal);
    private readonly Dictionary<string, string> _hashes = [];

    public Faults Faults { get; } = new();

    public int Made { get; private set; }

    public int Left { get; private set; }

    /// <summary>Of this program: another drawing code makes new drawings.</summary>
    private static string Tool { get; } = typeof(Workshop).Module.ModuleVersionId.ToString("N");

    /// <summary>The key holds whatever the result depends on, beside the tool itself.</summary>
    public void Add(string path, string key, Func<byte[]> make)
    {
        if (_jobs.Keys.Any(other => other.Equals(path, StringComparison.OrdinalIgnoreCase)))
        {
            Faults.Add(Sources.Root, 1, "QP01", $"two files would ship as {path}");
            return;
        }

        _jobs.Add(path, (key, make));
    }

    /// <summary>As it is.</summary>
    public void Copy(string path, string source) => Add(path, HashOf(source), () => File.ReadAllBytes(source));

    public string HashOf(string file)
    {
        lock (_hashes)
        {
            if (_hashes.TryGetValue(file, out string? known)) return known;
        }

        string hash = Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file)));
        lock (_hashes) return _hashes[file] = hash;
    }

    public void Run()
    {
        var before = File.Exists(keysFile) ? File.ReadAllLines(keysFile).Select(l => l.Split('\t')).Where(l => l.Length == 2).ToDictionary(l => l[0], l => l[1]) : [];
        var after = new SortedDictionary<string, string>(StringComparer.Ordinal);
        Parallel.ForEach(_jobs, job =>
        {
            var (path, (key, make)) = job;
            string full = Path.Combine(folder, path), hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{Tool} {key}")));
            bool same = before.GetValueOrDefault(path) == hash && File.Exists(full);
            try
            {
                if (!same) Write(full, make());
                lock (after)
                {
                    after[path] = hash;
                    if (same) Left++;
                    else Made++;
                }
            }
            catch (FaultException e)
            {
                Faults.Add(e.File, e.Line, e.Code, e.Message);
            }
        });
        RemoveStrangers();
        Write(keysFile, Encoding.UTF8.GetBytes(string.Concat(after.Select(k => $"{k.Key}\t{k.Value}\n"))));
    }

    public static void Write(string file, byte[] bytes)
    {
        if (File.Exists(file) && new FileInfo(file).Length == bytes.Length && File.ReadAllBytes(file).AsSpan().SequenceEqual(bytes)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        string beside = file + ".new";
        File.WriteAllBytes(beside, bytes);
        File.Move(beside, file, overwrite: true);
    }

    private void RemoveStrangers()
    {
        if (!Directory.Exists(folder)) return;
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
        {
            string path = Path.GetRelativePath(folder, file).Replace('\\', '/');
            if (path != "built" && !_jobs.ContainsKey(path)) File.Delete(file);
        }
    }
}

/// <summary>One source can't be used; the others are still looked at.</summary>
internal sealed class FaultException(string file, int line, string code, string text) : Exception(text)
{
    public string File { get; } = file;

    public int Line { get; } = line;

    public string Code { get; } = code;
}
