/*
 * Keeps the shipped tables in memory as text and serves them as an index and a zip for each table,
 * both built anew for every request. Typed lines and other classes change the text through Change
 * or the indexer, and each such change raises the version that the index of that set reports. A
 * table can also be marked as spoilt, which alters only its sum in the index. One lock guards the
 * texts, the marks and the versions, so an index never mixes two states.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace QuietPieces.Serving;

/// <summary>
/// Two sets of tables, as the build has packed them: an index with the sum of each, and one archive a table. A changed cell raises the version of its set.
/// </summary>
public sealed class ServedTables : IServed
{
    /// <summary>
    /// Keys are searched from the fourth line on; the first line holds the column names.
    /// </summary>
    private const int DataStart = 3;
    /// <summary>
    /// The same thread may enter it again, which Change needs when it assigns through the indexer.
    /// </summary>
    private readonly Lock _gate = new();
    private readonly Dictionary<string, string> _tables = [];
    private readonly HashSet<string> _spoilt = [];
    private readonly Dictionary<string, int> _versions = new() { ["config"] = 0, ["cms"] = 0 };

    /// <summary>From the archive that ships.</summary>
    public ServedTables(string archive)
    {
        using var zip = ZipFile.OpenRead(archive);
        foreach (var entry in zip.Entries)
        {
            using var reader = new StreamReader(entry.Open(), Encoding.UTF8);
            // Tables are kept without their ending: config_game.csv becomes config_game.
            if (entry.Name.EndsWith(".csv", StringComparison.Ordinal)) _tables[entry.Name[..^4]] = reader.ReadToEnd();
            else if (entry.Name.EndsWith("_index.json", StringComparison.Ordinal)) _versions[SetOf(entry.Name)] = JsonNode.Parse(reader.ReadToEnd())!["Data"]!["version"]!.GetValue<int>();
        }
    }

    public string this[string table]
    {
        get
        {
            lock (_gate) return _tables[table];
        }

        set
        {
            lock (_gate)
            {
                _tables[table] = value;
                // Rises with every assignment, even of the same text. A spoilt mark stays; only
                // Change removes it.
                _versions[SetOf(table)]++;
            }
        }
    }

    /// <summary>"config" or "cms".</summary>
    public void SetVersion(string set, int version)
    {
        lock (_gate) _versions[set] = version;
    }

    public int Version(string set)
    {
        lock (_gate) return _versions[set];
    }

    /// <summary>The index announces a new one, and its archive holds something else, until a cell of it changes.</summary>
    public void Spoil(string table)
    {
        lock (_gate)
        {
            _spoilt.Add(table);
            _versions[SetOf(table)]++;
        }
    }

    /// <summary>Sets a cell, or adds a row for a new key. Throws with a sentence for what can't be.</summary>
    public void Change(string table, string key, string column, string value)
    {
        if (value.Contains(',')) throw new ArgumentException("A comma would begin another cell");
        lock (_gate)
        {
            if (!_tables.TryGetValue(table, out string? text)) throw new ArgumentException($"There is no table {table}");
            var lines = text.TrimEnd('\n').Split('\n').ToList();
            int at = Array.IndexOf(lines[0].Split(','), column);
            if (at < 0) throw new ArgumentException($"{table} has no column {column}");
            int row = lines.FindIndex(DataStart, line => line.Split(',')[0] == key);
            // A new row gets the key and one empty cell for each comma of the header: with two
            // commas that makes three cells, as many as there are columns.
            string[] cells = row >= 0 ? lines[row].Split(',') : [key, .. Enumerable.Repeat("", lines[0].Count(static c => c == ','))];
            cells[at] = value;
            if (row < 0) lines.Add(string.Join(',', cells));
            else lines[row] = string.Join(',', cells);
            _spoilt.Remove(table);
            // Ends with exactly one line break, so that a further row can simply be appended.
            this[table] = string.Join('\n', lines) + "\n";
        }
    }

    public Answer? Answer(Asked asked)
    {
        string[] path = asked.Path.Trim('/').Split('/');
        // Null for other paths lets the next one served try.
        if (path is not [("config" or "cms") and var set, var file]) return null;
        lock (_gate)
        {
            if (file == set + "_index.json") return Serving.Answer.Json(Index(set));
            // A table is found only under its own set: /config/cms_picture.zip is not there.
            if (!file.EndsWith(".zip", StringComparison.Ordinal) || !_tables.TryGetValue(file[..^4], out string? text) || SetOf(file) != set) return Serving.Answer.NotFound;
            return new Answer(Zip(file[..^4] + ".csv", text), "application/zip");
        }
    }

    /// <summary>"sound_volume=0.2", "cms_language 100036 en=Tonight's pictures", "break config_game".</summary>
    public string? Take(string line)
    {
        // Only the part before the first "=" is split into words, so a value may hold spaces and
        // further "=" signs.
        string[] left = line.Split('=', 2)[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        try
        {
            if (left is ["break", var broken] && !line.Contains('='))
            {
                if (!_tables.ContainsKey(broken)) return $"There is no table {broken}";
                Spoil(broken);
                return $"{broken} is broken until a cell of it changes";
            }

            // One word is a key of config_game, three are table, key and column. Everything else
            // is left to the others.
            if (!line.Contains('=') || left.Length is not (1 or 3)) return null;
            var (table, key, column) = left.Length == 1 ? ("config_game", left[0], "value") : (left[0], left[1], left[2]);
            Change(table, key, column, line.Split('=', 2)[1].Trim());
            return $"Version {Version(SetOf(table))} of the {SetOf(table)} tables. The game fetches it while it runs and uses it from its next start on.";
        }
        catch (ArgumentException e)
        {
            // The sentences that Change throws become the reply to the typed line.
            return e.Message;
        }
    }

    /// <summary>Of a text, without a mark at its beginning.</summary>
    public static string Sum(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text.TrimStart('\uFEFF'))));

    private static string SetOf(string name) => name.StartsWith("cms_", StringComparison.Ordinal) ? "cms" : "config";

    /// <summary>
    /// Call it only while holding the lock, as it reads all three collections.
    /// </summary>
    private string Index(string set)
    {
        var sums = _tables.Where(table => SetOf(table.Key) == set).ToDictionary(static table => table.Key + ".csv", table =>
            new { md5 = Sum(_spoilt.Contains(table.Key) ? table.Value + "more" : table.Value) });
        return JsonSerializer.Serialize(new { Data = new { version = _versions[set] }, Resource = sums });
    }

    private static byte[] Zip(string name, string text)
    {
        using var memory = new MemoryStream();
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            using var entry = zip.CreateEntry(name).Open();
            entry.Write(Encoding.UTF8.GetBytes(text));
        }

        // The zip writes its directory when it is disposed, so the bytes are complete only behind
        // that block.
        return memory.ToArray();
    }
}
