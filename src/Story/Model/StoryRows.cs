namespace QuietPieces.Story;

[Flags]
public enum SceneStatus
{
    None = 0,
    Started = 1,
    Finished = 2,
    Displayed = 4,
}

/// <summary>What a player has done in a scene. Each change appends a row, and the last one of an id counts: so there is no key.</summary>
public sealed class SceneUserMeta
{
    public string ID { get; set; } = "";

    public int Status { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    public long ModifyTime { get; set; }
}

/// <summary>What became of one thing of a scene: 0 nothing, 1 paid for, 2 repaired, 4 shown. Appended like the rows of scenes.</summary>
public sealed class SceneItemUserMeta
{
    public string ID { get; set; } = "";

    public int Status { get; set; }

    public long ModifyTime { get; set; }
}
