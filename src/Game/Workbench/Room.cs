namespace QuietPieces.Game.Workbench;

/// <summary>A place for what no page shows yet, for people and for tests. It goes when its page comes.</summary>
public abstract class Room
{
    /// <summary>As behind --workbench.</summary>
    public virtual string Name => GetType().Name.Replace("Room", "");

    /// <summary>Fills a page that is as large as the screen, but for the bar at its top.</summary>
    public abstract void Build(SceneObject page);
}
