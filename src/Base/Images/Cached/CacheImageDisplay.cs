namespace QuietPieces.Base.Images;

/// <summary>Shows the picture of a cached image.</summary>
public abstract class CacheImageDisplay : Component
{
    public abstract void SetNewInfo(CacheImageDisplayArgs args);

    public abstract void ClearTexture();

    /// <summary>A load begins.</summary>
    public abstract void OnLoadingTexture();

    public abstract void OnTexture2DLoaded(Texture texture);

    public abstract Texture? GetUsingTexture();

    /// <summary>What it shows over that, also from the cache.</summary>
    public virtual Texture? GetTextureOnTop() => null;
}

/// <summary>The usual one: a rounded picture.</summary>
public class CacheImageDefaultDisplay : CacheImageDisplay
{
    private static readonly Dictionary<Color, Material?> _materialsCache = [];

    [Setting] public RawImage _displayImage = null!;

    /// <summary>Without corners of its own, whatever is asked for: something around it cuts the picture.</summary>
    [Setting] public bool Square;
    private Color BGColor = Color.Clear;

    static CacheImageDefaultDisplay() => Statics.OnReset(_materialsCache.Clear);

    public RawImage DisplayImage => _displayImage;

    /// <summary>One for each colour behind a picture; none for a clear one.</summary>
    public static Material? GetDisplayMaterial(Color color)
    {
        if (color.A * color.A + color.R * color.R + color.G * color.G + color.B * color.B < 1e-10f) return null;
        if (!_materialsCache.TryGetValue(color, out var material)) _materialsCache[color] = material = CacheImageDisplayArgs.FindMaterial("ResArt/Material/ImageCell/CacheImage");
        return material;
    }

    public override void SetNewInfo(CacheImageDisplayArgs args)
    {
        BGColor = args.Color;
        _displayImage.Material = args.Material ?? GetDisplayMaterial(BGColor);
        if (_displayImage.Material is not { } material) return;
        if (args.Material is null) material.Set("_BG", BGColor);
        if (!Square)
        {
            material.Set("_RoundRadius", args.Radius);
            return;
        }

        // The others share theirs.
        _displayImage.Material = material = material.Copy();
        material.Set("_RoundRadius", Vector4.Zero);
        material.Set("_Corner", Vector4.Zero);
    }

    public override void ClearTexture() => _displayImage.Texture = null;

    public override Texture? GetUsingTexture() => _displayImage.Texture;

    public override void OnLoadingTexture() => _displayImage.Color = Color.White.CreatClearColor();

    public override void OnTexture2DLoaded(Texture texture) => (_displayImage.Color, _displayImage.Texture) = (Color.White, texture);
}
