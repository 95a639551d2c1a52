/*
 * Serves shipped pictures under new numbers, so that a game meets them as unknown ones. Offering
 * one reserves a number, copies its table rows under that number and points the game's picture
 * address at this server. Later requests carry the new number, which is looked up to find the
 * shipped files. Requests and typed lines may come on different threads, so the map of numbers is
 * used only under its own lock.
 */
using System.Globalization;
using QuietPieces.Base.Images;

namespace QuietPieces.Serving;

/// <summary>Pictures that a game doesn't have yet. Each is one of those that ship, under a number of its own.</summary>
public sealed class ServedPictures(ServedTables tables, string assets) : IServed
{
    private const string Below = "/pictures/", Reach = "/vantor01/network_reach";
    private const int FirstNumber = 5001;
    private readonly Dictionary<string, string> _shipped = [];
    private string _address = "";

    /// <summary>
    /// Must come before the first offer, which writes this address into a table.
    /// </summary>
    public void Begin(string address) => _address = address;

    /// <summary>Offers a shipped picture once more, as one that comes out today. Its number, or null where none ships.</summary>
    public string? Offer(string shipped, DateTime today)
    {
        if (!File.Exists(Source(shipped, "ab", "_a"))) return null;
        string number;
        lock (_shipped)
        {
            // Nothing is ever removed, so the count gives a fresh number: 5001, then 5002, even
            // for the same picture twice. Counting and adding share one lock.
            number = (FirstNumber + _shipped.Count).ToString(CultureInfo.InvariantCulture);
            _shipped[number] = shipped;
        }

        foreach (string table in (string[])["cms_picture", "cms_picture_order"])
        {
            // The comma keeps 1011 from finding the row of 10110.
            string row = tables[table].Split('\n').First(line => line.StartsWith(shipped + ",", StringComparison.Ordinal));
            // Appending relies on a table that ends with a line break. The number is exchanged
            // wherever it stands in the row.
            tables[table] += row.Replace(shipped, number, StringComparison.Ordinal) + "\n";
        }

        tables["cms_picture_send"] += string.Create(CultureInfo.InvariantCulture, $"{number},{today:yyyy/MM/dd}\n");
        tables.Change("config_game", "x_pic_url_release", "value", _address + Below);
        return number;
    }

    public Answer? Answer(Asked asked)
    {
        if (asked.Path == Reach) return Serving.Answer.Text("1");
        if (!asked.Path.StartsWith(Below, StringComparison.Ordinal)) return null;
        string? shipped = null;
        string[] path = asked.Path[Below.Length..].Split('/');
        lock (_shipped)
        {
            // The file name must begin with its folder's name: in 5001/x1/x1_a the rest, "_a",
            // chooses the file below.
            if (path is not [var number, var folder, var file] || !file.StartsWith(folder, StringComparison.Ordinal) || !_shipped.TryGetValue(number, out shipped)) return Serving.Answer.NotFound;
        }

        return path[2][path[1].Length..] switch
        {
            "_a" => Part(asked, Scrambled(File.ReadAllBytes(Source(shipped, "ab", "_a")), shipped, path[0])),
            "_pdata_36.json" => Part(asked, File.ReadAllBytes(Source(shipped, "data", "_pdata_36.json"))),
            "i.png" or "i_s.png" => new Answer(File.ReadAllBytes(Source(shipped, "pic", "ai.png"))),
            "it.png" or "it_s.png" => new Answer(File.ReadAllBytes(Source(shipped, "pic", "ait.png"))),
            _ => Serving.Answer.NotFound,
        };
    }

    /// <summary>"new 1011".</summary>
    public string? Take(string line)
    {
        if (!line.StartsWith("new ", StringComparison.Ordinal)) return null;
        string shipped = line[4..].Trim();
        return Offer(shipped, DateTime.Now) is { } number
            ? $"Picture {shipped} comes out today as {number}. The game hears of it while it runs and shows it from its next start on."
            : $"No picture {shipped} ships";
    }

    /// <summary>Who has the beginning asks for the rest.</summary>
    private static Answer Part(Asked asked, byte[] file)
    {
        string range = asked.Headers.GetValueOrDefault("Range", "");
        // "bytes=100-" gives 100, and a file of 1000 bytes is answered with "bytes 100-999/1000".
        // A range with an end, such as "bytes=100-199", doesn't parse and gets the whole file.
        int from = range.StartsWith("bytes=", StringComparison.Ordinal) && int.TryParse(range["bytes=".Length..].TrimEnd('-'), CultureInfo.InvariantCulture, out int first) ? first : 0;
        if (from <= 0 || from >= file.Length) return new Answer(file);
        return new Answer(file[from..], Status: 206) { Headers = new() { ["Content-Range"] = $"bytes {from}-{file.Length - 1}/{file.Length}" } };
    }

    /// <summary>From the key of one number to that of the other.</summary>
    private static byte[] Scrambled(byte[] file, string from, string to)
    {
        // XOR with both key bytes at once takes off the old one and puts on the new one. Equal
        // bytes give 0 and leave the file as it is.
        byte key = (byte)(PaintUtils.GetHashByte(from) ^ PaintUtils.GetHashByte(to));
        for (int i = 0; i < file.Length; i++) file[i] ^= key;
        return file;
    }

    private string Source(string number, string folder, string ending) => Path.Combine(assets, "content", folder, number + ending);
}
