using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace QuietPieces.Content;

/// <summary>
/// Makes the shipped files, each only when something that it is made of has changed. Files are written beside their place and moved there,
/// and only when their bytes differ. What nothing makes any more goes.
/// </summary>
internal sealed class Workshop(string folder, string keysFile)
{
    private readonly List<(string[] Paths, string Key, Func<byte[][]> Make)> _jobs = [];
    /// <summary>Look-ups ignore upper and lower case, and so do Windows and macOS.</summary>
    private readonly HashSet<string> _paths = new(StringComparer.OrdinalIgnoreCase), _names = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, string> _hashes = [];

    public Faults Faults { get; } = new();

    public int Made { get; private set; }

    public int Left { get; private set; }

    /// <summary>Of this program: another drawing code makes new drawings.</summary>
    private static string Tool { get; } = typeof(Workshop).Module.ModuleVersionId.ToString("N");

    /// <summary>The key holds whatever the result depends on, beside the tool itself.</summary>
    public void Add(string path, string key, Func<byte[]> make) => Add([path], key, () => [make()]);

    /// <summary>Files that are made together.</summary>
    public void Add(string[] paths, string key, Func<byte[][]> make)
    {
        foreach (string path in paths)
        {
            if (!_paths.Add(path)) Faults.Add(Sources.Root, 1, "QP01", $"two files would ship as {path}");
            _names.Add(Path.ChangeExtension(path, null));
        }

        _jobs.Add((paths, key, make));
    }

    /// <summary>Whether a file ships under this path, without its extension.</summary>
    public bool Ships(string name) => _names.Contains(name);

    /// <summary>As it is.</summary>
    public void Copy(string path, string source) => Add(path, HashOf(source), () => File.ReadAllBytes(source));

    public string HashOfAll(string folder) => string.Concat(Directory.GetFiles(folder).Order(StringComparer.Ordinal).Select(HashOf));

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
        var changed = new List<(string[] Paths, string Hash, Func<byte[][]> Make)>();
        foreach (var (paths, key, make) in _jobs)
        {
            string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{Tool} {key}")));
            if (!Array.TrueForAll(paths, p => before.GetValueOrDefault(p) == hash && File.Exists(Path.Combine(folder, p)))) changed.Add((paths, hash, make));
            else foreach (string path in paths) after[path] = hash;
        }

        Left = after.Count;
        // A build that is cut off here would leave what it has changed under its old key.
        WriteKeys();
        // One by one: some take a hundred times as long as others.
        Parallel.ForEach(Partitioner.Create(changed, EnumerablePartitionerOptions.NoBuffering), job =>
        {
            var (paths, hash, make) = job;
            try
            {
                foreach (var (path, bytes) in paths.Zip(make())) Write(Path.Combine(folder, path), bytes);
                lock (after)
                {
                    foreach (string path in paths) after[path] = hash;
                    Made += paths.Length;
                }
            }
            catch (FaultException e)
            {
                Faults.Add(e.File, e.Line, e.Code, e.Message);
            }
        });
        // A slip in a list leaves its files out of this build alone: they aren't strangers.
        if (Faults.Count == 0) RemoveStrangers();
        WriteKeys();

        void WriteKeys() => Write(keysFile, Encoding.UTF8.GetBytes(string.Concat(after.Select(k => $"{k.Key}\t{k.Value}\n"))));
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
            if (path != "built" && !_paths.Contains(path)) File.Delete(file);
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
