namespace QuietPieces.Content;

/// <summary>The folder content/ of this repository.</summary>
internal static class Sources
{
    public static string Root { get; } = Find();

    public static string At(params string[] parts) => Path.Combine([Root, .. parts]);

    private static string Find()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            string here = Path.Combine(at.FullName, "content");
            if (File.Exists(Path.Combine(here, "pictures", "pictures.csv"))) return here;
        }

        throw new DirectoryNotFoundException("content/pictures/pictures.csv");
    }
}

/// <summary>What is wrong in the sources, in the form in which a build shows file and line.</summary>
internal sealed class Faults
{
    private readonly SortedSet<string> _all = new(StringComparer.Ordinal);

    public int Count => _all.Count;

    public void Add(string file, int line, string code, string text)
    {
        lock (_all) _all.Add($"{Path.GetFullPath(file)}({Math.Max(1, line)}): error {code}: {text}");
    }

    public void Print()
    {
        foreach (string fault in _all) Console.WriteLine(fault);
    }
}
