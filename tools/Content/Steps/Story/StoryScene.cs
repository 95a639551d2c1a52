namespace QuietPieces.Content;

/// <summary>A place that players repair: a row of content/story/scenes.csv and the folder of its number.</summary>
internal sealed record StoryScene(QuotedRow Row, int Id, int Version, int CardTop, List<StoryItem> Items, List<StoryLine> Lines,
    List<StoryLayer> Layers, List<StoryPerson> People)
{
    public string Folder => Sources.At("story", Row["id"]);

    public string At(params string[] parts) => Path.Combine([Folder, .. parts]);

    /// <summary>The picture that repairs an item.</summary>
    public string PuzzleOf(StoryItem item) => At("puzzles", $"{item.Number}.jpg");

    /// <summary>Who speaks, in the order in which they first do.</summary>
    public List<string> Speakers => [.. Lines.Select(static l => l.Speaker).Distinct()];

    /// <summary>The rows of people.csv, by speaker.</summary>
    public required Dictionary<string, QuotedRow> Names { get; init; }
}

/// <summary>A row of actions.csv: something broken, and the puzzle that repairs it.</summary>
internal sealed record StoryItem(QuotedRow Row, int Number, int Order, string Kind, int Stars, int Pieces)
{
    public const string CleanUp = "house_renovation";

    public static readonly string[] Kinds = [CleanUp, "light_up", "dress_up", "direct_show", "move_show", "build_show",
        "build_show_two_step"];
}

/// <summary>A row of dialogs.csv.</summary>
internal sealed record StoryLine(QuotedRow Row, string Moment, string Speaker);

/// <summary>A record of pdata.json, with its line there.</summary>
internal sealed record StoryLayer(int Line, string Name, int Order, int Width, int Height, int X, int Y);

/// <summary>A person of puppets.json, who stands above an item.</summary>
internal sealed record StoryPerson(int Line, string Name, int Above, List<string> Pictures, List<string> Poses);
