namespace QuietPieces.Base.Downloads;

/// <summary>What ships with the game, by path: templates, sprites, materials, sounds.</summary>
public static class StaticResourceLoader
{
    private static readonly ResourceLoader Loader = new();

    /// <summary>Null, and an error in the log, when it is absent or of another type.</summary>
    public static T? Load<T>(string path) where T : class => Loader.Load<T>("", path);

    /// <summary>For what needn't be there.</summary>
    public static T? Find<T>(string path) where T : class => Assets.Find<T>(path);

    public static T[] LoadAll<T>(string path) where T : class => Loader.LoadAll<T>("", path) ?? [];

    public static Bundle? GetLoadedAssetBundle(string name) => Bundle.Loaded.FirstOrDefault(b => b.Name == name);
}
