namespace QuietPieces.Game.Home;

/// <summary>Pages that carry the story's window. A page is known by the name of its value.</summary>
public enum IconType
{
    Main = 0,
    Complete = 1,
    Gallery_topic = 2,
    Category = 3,
    Tab = 4,
    today = 5,
    myart = 6,
    daily_puzzle = 7,
    category = 8,
    gallery_topic = 9,
    daily_new = 10,
}

/// <summary>Lists that lie above the home have a window of their own, which comes and goes with them.</summary>
internal static class ListWindows
{
    private static readonly HashSet<string> Names =
        [.. QelEnumeration.GetAll<PageSourceType>().Where(static page => page.Pictures.HasFlag(PictureList.HasStoryWindow)).Select(static page => page.Name)];

    public static bool Contains(string? name) => name is not null && Names.Contains(name);
}
