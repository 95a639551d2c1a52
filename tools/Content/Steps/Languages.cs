using System.Text.RegularExpressions;
using QuietPieces.Base.Tables;

namespace QuietPieces.Content;

/// <summary>
/// The texts of the game in all its languages. cms_language.csv has them in English, and each other language has a file beside it: one
/// text a line, with a "^" for each comma.
/// </summary>
internal static partial class Languages
{
    public const string English = "en";
    private const string Name = "cms_language";

    /// <summary>As the game's table calls them.</summary>
    public static readonly string[] Others = ["de", "es", "fr", "idn", "it", "jp", "ko", "pt", "ru", "th", "vi", "zh-CN"];

    /// <summary>One table with a column for each language. The files that it was made of go.</summary>
    public static void Join(Workshop shop, Dictionary<string, string> cms)
    {
        string[] lines = cms[Name].TrimEnd('\n').Split('\n');
        var english = lines.Skip(QelCSVUtil.DataStart).Select(static l => l.Split(',')).GroupBy(static c => c[0])
            .ToDictionary(static g => g.Key, static g => g.First().ElementAtOrDefault(1) ?? "");
        var texts = Others.Select(language => Read(shop, cms, language, english)).ToArray();
        cms[Name] = string.Concat(lines.Select((line, i) =>
        {
            if (i == 0) return $"{line},{string.Join(',', Others)}\n";
            // A line with another number of cells is for the check to name.
            if (line.Split(',') is not [var id, _]) return line + "\n";
            return $"{line},{string.Join(',', texts.Select(t => i < QelCSVUtil.DataStart ? "" : t.GetValueOrDefault(id, "")))}\n";
        }));
    }

    private static Dictionary<string, string> Read(Workshop shop, Dictionary<string, string> cms, string language, Dictionary<string, string> english)
    {
        string name = $"{Name}_{language}", file = Sources.At("tables", "CMS", name + ".csv");
        var texts = new Dictionary<string, string>();
        if (!cms.Remove(name, out string? table))
        {
            shop.Faults.Add(file, 1, "QP16", "the language has no file");
            return texts;
        }

        string[] lines = table.TrimEnd('\n').Split('\n');
        for (int i = 1; i < lines.Length; i++)
        {
            void Fault(string code, string text) => shop.Faults.Add(file, i + 1, code, text);
            if (lines[i].Split(',') is not [var id, var text]) Fault("QP04", "a line is a number, a comma and a text; a comma in the text is written ^");
            else if (!english.TryGetValue(id, out string? original)) Fault("QP16", $"{Name}.csv has no text {id}");
            else if (!texts.TryAdd(id, text)) Fault("QP06", $"the key \"{id}\" stands here again");
            else if (!Marks(original).SequenceEqual(Marks(text))) Fault("QP17", $"{id} needs the same {{0}} and <marks> as in English: {original}");
        }

        return texts;
    }

    /// <summary>What the game fills in or reads as a command. The order may differ from one language to the next.</summary>
    public static IEnumerable<string> Marks(string text) => Mark().Matches(text).Select(static m => m.Value).Order(StringComparer.Ordinal);

    [GeneratedRegex(@"\{\d\}|<[^>]+>|\\m")]
    private static partial Regex Mark();
}
