namespace QuietPieces.Base.Images;

/// <summary>What one binding of a cached image is made of.</summary>
public class CacheImageBuilder(
    string url = "", string des = "", CacheImageDisplay? display = null, CacheImageDisplayArgs? displayArgs = null,
    Action? setTextureSucc = null, Action? setTextureFail = null, CacheImageLoadingArgs? loadingArgs = null, CacheImageLoading? loadingUI = null)
{
    public string Url { get; set; } = url;

    /// <summary>Where the picture's file lies, or will.</summary>
    public string Des { get; set; } = des;

    public CacheImageDisplay? CacheImageDisplay { get; } = display;

    public CacheImageDisplayArgs? CacheImageDisplayArgs { get; set; } = displayArgs;

    public Action? SetTextureSucc { get; } = setTextureSucc;

    public Action? SetTextureFail { get; } = setTextureFail;

    public CacheImageLoadingArgs? LoadingArgs { get; } = loadingArgs;

    public CacheImageLoading? LoadingUI { get; } = loadingUI;

    public CacheImageBuilder SetCacheDesPath(string relativePath)
    {
        Des = QelUtils.GetCacheFilePath(relativePath);
        return this;
    }

    public CacheImageBuilder SetDisplayArgs(CacheImageDisplayArgs args)
    {
        CacheImageDisplayArgs = args;
        return this;
    }
}

/// <summary>A file with its texture.</summary>
public sealed record CachePair(string FilePath, Texture Cache);

/// <summary>A row of images that shows as many pictures as there are.</summary>
public sealed class CacheImageGroup : Component
{
    [Setting] private CacheImage[] _cacheImages = [];

    public void SetCacheImages(CacheImage[] images) => _cacheImages = images;

    /// <summary>Images behind the last picture are hidden.</summary>
    public void SetMetas(IReadOnlyList<CacheImageBuilder?> builders)
    {
        int i = 0;
        for (; i < builders.Count && i < _cacheImages.Length && builders[i] is { } builder; i++)
        {
            _cacheImages[i].Owner.Show();
            _cacheImages[i].SetNewInfo(builder);
        }

        for (; i < _cacheImages.Length; i++) _cacheImages[i].Owner.Hide();
    }
}
