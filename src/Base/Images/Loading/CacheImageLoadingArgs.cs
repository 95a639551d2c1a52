namespace QuietPieces.Base.Images;

public class CacheImageLoadingArgs
{
    public static CacheImageLoadingArgs Default { get; } = new();

    public bool EnableBG { get; init; } = true;
}

/// <summary>What an empty cell looks like. A clear colour stands for the usual one.</summary>
public sealed class CacheImageDefaultLoadingArgs(Sprite? sprite, Edges offset, Color color, bool showLogo) : CacheImageLoadingArgs
{
    public static CacheImageDefaultLoadingArgs DefaultLoading { get; } = new(null, default, Color.Clear, true);

    public static CacheImageDefaultLoadingArgs Category49 { get; } = new(null, default, Color.Clear, true);

    /// <summary>Its ground lies a little inside.</summary>
    public static CacheImageDefaultLoadingArgs Style900 { get; } = new(null, Edges.All(4), Color.Clear, true);

    public static CacheImageDefaultLoadingArgs GalleryCollage { get; } = new(null, default, Color.Clear, true);

    public static CacheImageDefaultLoadingArgs Category49For02 { get; } = new(null, default, UIColorHelper.White249, false);

    public static CacheImageDefaultLoadingArgs CategoryListItem { get; } = new(null, default, Color.Clear, true);

    public static CacheImageDefaultLoadingArgs CategoryListItemFor02 { get; } = new(null, default, UIColorHelper.White249, false);

    public Color LoadingBgColor { get; } = color;

    /// <summary>The moving icon.</summary>
    public bool ShowLogoInLoading { get; } = showLogo;

    public Sprite? LoadingImageSprite { get; } = sprite;

    /// <summary>Distances from the cell's sides.</summary>
    public Edges LoadingRectOffset { get; } = offset;
}

/// <summary>Covers a cell until its picture is there.</summary>
public interface CacheImageLoading
{
    /// <summary>True when something moves.</summary>
    bool ShowLoading(CacheImageLoadingArgs args);

    void HiddenLoading();
}
