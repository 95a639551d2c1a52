namespace QuietPieces.Base.Images;

/// <summary>How a picture is shown: what lies behind it, its material and its corners. Presets are shared, and their materials with them.</summary>
public sealed class CacheImageDisplayArgs : IEquatable<CacheImageDisplayArgs>
{
    private const float UsualRadius = 0.06f;
    private const string ImageCell = "ResArt/Material/ImageCell/";
    private const string Jigsaw = "ResArt/Material/Jigsaw/";
    private static readonly Dictionary<string, CacheImageDisplayArgs> Presets = [];
    private static Material? _halfGray;
    private static Material? _roundCorner;
    private static Material? _roundCornerExt;
    private bool _radiusInit;

    static CacheImageDisplayArgs()
    {
        Effects.Register(ThumbnailEffect.Name, new ThumbnailEffect());
        Statics.OnReset(static () =>
        {
            Presets.Clear();
            (_halfGray, _roundCorner, _roundCornerExt) = (null, null, null);
        });
    }

    public CacheImageDisplayArgs(Color color, Material? material, Vector4 radius)
    {
        (Color, Material, Radius) = (color, material, radius.LengthSquared() < 1e-10f ? new Vector4(UsualRadius) : radius);
    }

    public static CacheImageDisplayArgs Default => Preset(nameof(Default), Color.Clear, null);

    public static CacheImageDisplayArgs PictureItem => Preset(nameof(PictureItem), Color.White, GetDefaultMaterial);

    public static CacheImageDisplayArgs HalfPictureItem => Preset(nameof(HalfPictureItem), Color.White, GetHalfGrayMaterial);

    public static CacheImageDisplayArgs HalfColorPictureItem => Preset(nameof(HalfColorPictureItem), Color.White, GetHalfColorMaterial);

    public static CacheImageDisplayArgs BigPictureItem => Preset(nameof(BigPictureItem), Color.White, GetDefaultMaterial);

    public static CacheImageDisplayArgs ClearNoRadius => Preset(nameof(ClearNoRadius), Color.Clear, null);

    public static CacheImageDisplayArgs StoryPictureItem => Preset(nameof(StoryPictureItem), Color.White, GetDefaultMaterial, new(0.089f));

    public static CacheImageDisplayArgs PictureItem87 => Preset(nameof(PictureItem87), Color.White, GetDefaultMaterial, new(0.046f));

    public static CacheImageDisplayArgs FavoriteAnimation => Preset(nameof(FavoriteAnimation), Color.White, GetDefaultMaterial, new(0.076f));

    public static CacheImageDisplayArgs PuzzleItem => Preset(nameof(PuzzleItem), Color.White, GetPuzzleMaterial);

    public static CacheImageDisplayArgs BigPuzzleItem => Preset(nameof(BigPuzzleItem), Color.White, GetPuzzleMaterial);

    public static CacheImageDisplayArgs PuzzleItem87 => Preset(nameof(PuzzleItem87), Color.White, GetPuzzleMaterial, new(0.046f));

    public static CacheImageDisplayArgs Round => Preset(nameof(Round), Color.White, GetDefaultMaterial, new(0.5f));

    public static CacheImageDisplayArgs GalleryTile => Preset(nameof(GalleryTile), Color.White, GetDefaultMaterial, new(0.16f));

    public static CacheImageDisplayArgs Today900Item => Preset(nameof(Today900Item), Color.White, GetDefaultMaterial, new(0.1f));

    public static CacheImageDisplayArgs Today901Item => Preset(nameof(Today901Item), Color.White, GetDefaultMaterial);

    public static CacheImageDisplayArgs Today903Item => Preset(nameof(Today903Item), Color.White, GetDefaultMaterial, new(0.076f));

    public static CacheImageDisplayArgs GalleryCollageItem => Preset(nameof(GalleryCollageItem), Color.Clear, null);

    public static CacheImageDisplayArgs CategoryColumnListSlide => Preset(nameof(CategoryColumnListSlide), Color.White, GetDefaultMaterial);

    /// <summary>Behind the picture.</summary>
    public Color Color { get; }

    public Material? Material { get; }

    /// <summary>Top left, top right, bottom left, bottom right, as parts of the width.</summary>
    public Vector4 Radius { get; }

    public static Material? GetDefaultMaterial() => FindMaterial(ImageCell + "CacheImageDefault");

    public static Material? GetHalfGrayMaterial() => _halfGray ??= FindMaterial(Jigsaw + "CacheImage_HalfGray_Icon");

    public static Material? GetHalfColorMaterial() => FindMaterial(Jigsaw + "CacheImage_HalfColor_Icon");

    public static Material JigsawRoundCorner() => _roundCorner ??= new Material("Rounded");

    public static Material JigsawRoundCornerExt() => _roundCornerExt ??= new Material("Rounded");

    /// <summary>Always a copy of its own.</summary>
    public static Material? FindMaterial(string path) => StaticResourceLoader.Load<Material>(path)?.Copy();

    /// <summary>The radius in canvas units.</summary>
    public static void SetRoundCorner(Material material, Rect rect, float radius)
    {
        float r = radius / rect.Width, ratio = rect.Height / rect.Width;
        material.Set("_Corner", new Vector4(r, ratio, 0.5f - r, ratio * 0.5f - r));
    }

    /// <summary>Once for all who share these settings.</summary>
    public void RadiusInit(CacheImage image, float radius)
    {
        if (_radiusInit || Material is null) return;
        _radiusInit = true;
        SetRoundCorner(Material, image.rectTransform.Rect, radius);
    }

    public bool Equals(CacheImageDisplayArgs? other) =>
        other is not null && other.Radius == Radius && other._radiusInit == _radiusInit && other.Color == Color && ReferenceEquals(other.Material, Material);

    public override bool Equals(object? obj) => Equals(obj as CacheImageDisplayArgs);

    public override int GetHashCode() => HashCode.Combine(Radius, _radiusInit, Color, Material?.Id);

    private static Material? GetPuzzleMaterial() => FindMaterial(ImageCell + "JigsawCacheImage");

    private static CacheImageDisplayArgs Preset(string name, Color color, Func<Material?>? material, Vector4 radius = default)
    {
        if (!Presets.TryGetValue(name, out var preset)) Presets[name] = preset = new CacheImageDisplayArgs(color, material?.Invoke(), radius);
        return preset;
    }

    [Asset(ImageCell + "CacheImage")]
    [Asset(ImageCell + "CacheImageDefault")]
    [Asset(ImageCell + "JigsawCacheImage")]
    private static Material CacheImageMaterial()
    {
        // Until the picture is drawn; white would flash.
        var material = new Material(ThumbnailEffect.Name);
        material.Set("_BG", Tokens.Line);
        return material;
    }

    [Asset(Jigsaw + "CacheImage_HalfGray_Icon")]
    private static Material HalfGray() => WithGrey(0.7f);

    [Asset(Jigsaw + "CacheImage_HalfColor_Icon")]
    private static Material HalfColor() => WithGrey(0.35f);

    private static Material WithGrey(float share)
    {
        var material = new Material(ThumbnailEffect.Name);
        material.Set(ThumbnailEffect.Grey, share);
        return material;
    }
}
