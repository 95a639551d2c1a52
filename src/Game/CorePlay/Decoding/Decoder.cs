namespace QuietPieces.Game.CorePlay;

/// <summary>Turns the files of a picture into something to play. Tells once how it went, unless it is cancelled.</summary>
public abstract class Decoder
{
    /// <summary>Another program holds the saved game. It must not be played meanwhile.</summary>
    public const int SavedGameHeld = 30;

    /// <summary>0 is success.</summary>
    public CompleteCallback? FinishCallback;

    public delegate void CompleteCallback(int resultCode, IResource? resource);

    public abstract void Start(PictureMeta picture);

    public abstract void Cancel();
}

/// <summary>Gets further things ready before play.</summary>
public abstract class Preloader
{
    /// <summary>0 to 100.</summary>
    public abstract FloatVariable Progress { get; }

    public abstract void Preload(PictureMeta picture, Action finished);

    public abstract void Abort();
}

public abstract class CorePlayResource : IResource
{
    public bool Canceled;

    public string Id { get; protected set; } = "";

    public int ImageWidth { get; protected set; }

    public int ImageHeight { get; protected set; }

    public bool Success { get; protected set; }

    public void Cancel() => Canceled = true;

    public abstract void Build(PictureMeta picture);

    public abstract object? GetResource();

    public abstract bool Ready();

    public abstract void Release();
}

/// <summary>Textures by name.</summary>
public sealed class AssetTextureResource(Dictionary<string, Texture>? textures) : IResource
{
    public Dictionary<string, Texture>? ExtraResource { get; } = textures;

    public static void ReleaseTextures(Dictionary<string, Texture>? textures)
    {
        foreach (var texture in textures?.Values ?? Enumerable.Empty<Texture>()) texture.Dispose();
    }

    public object? GetResource() => ExtraResource;

    public bool Ready() => ExtraResource is not null;

    public void Release() => ReleaseTextures(ExtraResource);
}

public sealed class AssetGameObjectResource(SceneObject? template) : IResource
{
    public SceneObject? ExtraResource { get; } = template;

    public object? GetResource() => ExtraResource;

    public bool Ready() => ExtraResource.Alive();

    public void Release()
    {
        if (ExtraResource.Alive()) Assets.Forget(ExtraResource);
    }
}
