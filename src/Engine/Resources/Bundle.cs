namespace QuietPieces.Engine;

/// <summary>A zip of stored entries; an asset's name is its entry's name without extension.</summary>
public sealed class Bundle : EngineObject
{
    public static IReadOnlyList<Bundle> Loaded => throw new NotImplementedException();

    public IReadOnlyList<string> Names => throw new NotImplementedException();

    public static Bundle? Open(Stream s) => throw new NotImplementedException();

    public static Task<Bundle?> OpenAsync(Stream s) => throw new NotImplementedException();

    public Task<T?> LoadAsync<T>(string name) where T : class => throw new NotImplementedException();

    public void Close(bool destroyAssets) => throw new NotImplementedException();
}
