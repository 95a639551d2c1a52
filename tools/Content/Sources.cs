namespace QuietPieces.Content;

/// <summary>The folder content/ of this repository, or the one that the command names.</summary>
internal static class Sources
{
    private static readonly string Repository = Find();

    public static string Root { get; set; } = Path.Combine(Repository, "content");

    public static string At(params string[] parts) => Path.Combine([Root, .. parts]);

    /// <summary>Without what file managers hide in every folder that they have shown.</summary>
    public static string[] FilesIn(string folder) => Directory.GetFiles(At(folder), "*", new EnumerationOptions());

    /// <summary>A file of the game's code, for what is wrong there.</summary>
    public static string Code(string file) => Path.Combine(Repository, "src", "Game", file);

    private static string Find()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            if (File.Exists(Path.Combine(at.FullName, "content", "pictures", "pictures.csv"))) return at.FullName;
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
