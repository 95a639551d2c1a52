namespace QuietPieces.Content;

/// <summary>The story asks for its sounds under names of its own; some moments share one.</summary>
internal static class StorySounds
{
    private static readonly Dictionary<string, string> Files = new()
    {
        ["story_star"] = "story_star",
        ["story_hammer"] = "story_hammer",
        ["story_sparkle"] = "story_sparkle",
        ["story_house_dress_1"] = "story_sparkle",
        ["story_house_renovation_1"] = "story_sparkle",
        ["scene_complete"] = "story_fanfare",
    };

    public static void Add(Workshop shop)
    {
        foreach (var (name, file) in Files)
        {
            string sound = Sources.At("sounds", file + ".ogg");
            if (File.Exists(sound)) shop.Copy($"MainStory/Audio/{name}.ogg", sound);
        }
    }
}
