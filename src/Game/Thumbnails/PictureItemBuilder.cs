namespace QuietPieces.Game.Thumbnails;

/// <summary>A cell of a list that shows a picture.</summary>
public interface IPictureItem
{
    void BindData(PictureItemBuilder builder, PictureMeta picture);

    void HiddenPictureItem();
}

public interface IDisplayArgs
{
    CacheImageDisplayArgs GetDisplayArgs(PictureMeta? picture, bool init);
}

/// <summary>How a list wants its cells.</summary>
public sealed class PictureItemBuilder(
    PictureMeta? pictureMeta, PictureDisplayEnum pictureDisplayEnum, ItemSource? source, PictureIconStyle? pictureIconStyle = null, bool click = true,
    bool smallIcon = true, Action? pictureClickedEvent = null, CacheImageDisplayArgs? cacheImageDisplayArgs = null)
{
    public PictureMeta? PictureMeta { get; set; } = pictureMeta;

    public PictureDisplayEnum PictureDisplayEnum { get; } = pictureDisplayEnum;

    public ItemSource? Source { get; set; } = source;

    public PictureIconStyle PictureIconStyle { get; } = pictureIconStyle ?? PictureIconStyle.Default;

    /// <summary>Takes taps.</summary>
    public bool Click { get; } = click;

    public bool SmallIcon { get; } = smallIcon;

    public Action? PictureClickedEvent { get; } = pictureClickedEvent;

    public CacheImageDisplayArgs? CacheImageDisplayArgs { get; } = cacheImageDisplayArgs;
}

public sealed class DefaultDisplayArgs : IDisplayArgs
{
    public CacheImageDisplayArgs GetDisplayArgs(PictureMeta? picture, bool init) => CacheImageDisplayArgs.PictureItem;
}

public static class PictureItemArgsProvider
{
    public static IDisplayArgs PictureItemArgs { get; } = new DefaultDisplayArgs();
}
