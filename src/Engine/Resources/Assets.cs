namespace QuietPieces.Engine;

/// <summary>The function that makes the asset of this path. One function may carry several.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class AssetAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}

/// <summary>What ships with the game, by path: a file below the folder, or a function marked [Asset]. Case doesn't matter.</summary>
public static class Assets
{
    /// <summary>Holds everything that ships.</summary>
    public static string Folder => throw new NotImplementedException();

    public static T? Load<T>(string path) where T : class => throw new NotImplementedException();

    public static T[] LoadAll<T>(string folder) where T : class => throw new NotImplementedException();

    public static AssetRequest<T> LoadAsync<T>(string path) where T : class => throw new NotImplementedException();

    /// <summary>A file as it lies.</summary>
    public static Stream? Open(string file) => throw new NotImplementedException();

    /// <summary>The next load reads it anew; whoever holds it goes on using it.</summary>
    public static void Forget(EngineObject asset) => throw new NotImplementedException();

    public static void ForgetUnused() => throw new NotImplementedException();
}

public sealed class AssetRequest<T> : Wait where T : class
{
    public override bool Done => throw new NotImplementedException();

    public T? Asset => throw new NotImplementedException();

    public float Progress => throw new NotImplementedException();
}
