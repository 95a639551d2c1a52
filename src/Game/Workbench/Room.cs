namespace QuietPieces.Game.Workbench;

/// <summary>The headings of the debug menu, in their order.</summary>
public enum RoomGroup
{
    Home,
    Gallery,
    Days,
    Finish,
    Hints,
    Story,
    Visitors,
    Adverts,
    Servers,
    Play,
    Pieces,
}

/// <summary>A place for what no page of this product shows, for people and for tests. Being there puts it into the debug menu and the workbench.</summary>
public abstract class Room
{
    /// <summary>As behind --workbench.</summary>
    public virtual string Name => GetType().Name.Replace("Room", "");

    public virtual RoomGroup Group => RoomGroup.Pieces;

    /// <summary>What it opens in the running game: each is a line of the debug menu. A room without any is a line itself, and gets a page.</summary>
    public virtual IEnumerable<(string Name, Action Open)> Entries => [];

    /// <summary>
    /// Fills a page of 1536 × 1928 units, in the running game or in an empty world. It takes what is there, and what it changes it puts right
    /// when the page goes.
    /// </summary>
    public virtual void Build(SceneObject page)
    {
        RoomWorld.Begin();
        var content = page.Child("Doors").Stretch().ScrollContent<ScrollRectFaster>(vertical: true);
        int count = 0;
        foreach (var (name, open) in Entries)
        {
            content.Button(name, 660, 104, open).At(Anchor.Top, count % 2 * 700 - 350, -20 - count / 2 * 124);
            count++;
        }

        content.Transform.SizeDelta = new Vector2(0, 40 + (count + 1) / 2 * 124);
    }
}
