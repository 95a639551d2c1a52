namespace QuietPieces.Game.Tests;

/// <summary>
/// What is left of a game's folder when its process is gone at once, or the power of the whole computer. What was written in the last seconds may
/// not have reached the disk by then: names change in their order, and each file that grows ends where it did in some frame of that time.
/// </summary>
internal sealed class Remains(string folder)
{
    /// <summary>So long a write may wait for the disk: three seconds, and a little.</summary>
    public const int Frames = 200;
    private const int MostBytes = 1 << 20;
    private static readonly string _database = Path.Combine("files", "Databases", "UserDatabase.db");
    private static readonly string[] _growing = ["player.values", "engine.values", _database + "-wal"];
    private readonly Lock _gate = new();
    private readonly List<(int Frame, string File, byte[]? Was)> _changes = [];
    private readonly Queue<(long[] Lengths, DateTime Merged)> _seen = [];
    private int _frame;

    /// <summary>After each frame.</summary>
    public void Look()
    {
        _seen.Enqueue(Seen(folder));
        if (_seen.Count > Frames) _seen.Dequeue();
        lock (_gate)
        {
            _frame++;
            _changes.RemoveAll(change => change.Frame < _frame - Frames);
        }
    }

    /// <summary>Before a file is replaced or deleted. Any thread.</summary>
    public void Changes(string path)
    {
        lock (_gate)
        {
            foreach (string file in new[] { path, path + QelFileUtil.Previous })
            {
                var was = new FileInfo(file);
                if (!was.Exists || was.Length < MostBytes) _changes.Add((_frame, file, was.Exists ? File.ReadAllBytes(file) : null));
            }
        }
    }

    /// <summary>As files, also the open database: nobody merges it any more.</summary>
    public void Keep(string copy)
    {
        // A database comes before what was written since it was merged.
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string to = In(copy, file);
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(file, to, overwrite: true);
        }
    }

    public void CutPower(string copy, Random random)
    {
        if (_seen.Count == 0) return;
        var merged = _seen.Peek().Merged;
        lock (_gate)
        {
            int since = _frame - random.Next(Frames);
            foreach (var (_, file, was) in Enumerable.Reverse(_changes).TakeWhile(change => change.Frame >= since))
            {
                string at = In(copy, file);
                if (was is not null)
                {
                    Directory.CreateDirectory(Path.GetDirectoryName(at)!);
                    File.WriteAllBytes(at, was);
                }
                else if (File.Exists(at))
                {
                    File.Delete(at);
                }
            }

            for (int i = 0; i < _growing.Length; i++)
            {
                string at = Path.Combine(copy, _growing[i]);
                // A database is merged only with what is on the disk.
                bool isKept = _changes.Exists(change => change.File == Path.Combine(folder, _growing[i])) || (_growing[i].StartsWith(_database, StringComparison.Ordinal) && Seen(folder).Merged != merged);
                if (isKept || !File.Exists(at)) continue;
                using var file = File.OpenWrite(at);
                // What one frame writes goes in one moment: no disk begins between two of its lines.
                long length = file.Length, kept = _seen.ElementAt(random.Next(_seen.Count)).Lengths[i];
                if (length <= kept) continue;
                file.SetLength(kept);
                // Some disks keep the length, and nothing in it.
                if (random.Next(4) == 0) file.SetLength(length);
            }
        }
    }

    private static (long[] Lengths, DateTime Merged) Seen(string folder) =>
        ([.. _growing.Select(name => new FileInfo(Path.Combine(folder, name))).Select(static file => file.Exists ? file.Length : 0)], File.GetLastWriteTimeUtc(Path.Combine(folder, _database)));

    private string In(string copy, string file) => Path.Combine(copy, Path.GetRelativePath(folder, file));
}
