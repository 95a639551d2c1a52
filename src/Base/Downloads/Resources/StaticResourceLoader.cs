namespace QuietPieces.Base.Downloads;

/// <summary>What ships with the game, by path: templates, sprites, materials, sounds.</summary>
public static class StaticResourceLoader
{
    private static readonly ResourceLoader Loader = new();

    /// <summary>Null when it is absent or of another type.</summary>
    public static T? Load<T>(string path) where T : class => Loader.Load<T>("", path);

    public static T[] LoadAll<T>(string path) where T : class => Loader.LoadAll<T>("", path) ?? [];

    public static Bundle? GetLoadedAssetBundle(string name) => Bundle.Loaded.FirstOrDefault(b => b.Name == name);
}
