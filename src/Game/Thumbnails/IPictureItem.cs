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

public sealed class DefaultDisplayArgs : IDisplayArgs
{
    public CacheImageDisplayArgs GetDisplayArgs(PictureMeta? picture, bool init) => CacheImageDisplayArgs.PictureItem;
}

public static class PictureItemArgsProvider
{
    public static IDisplayArgs PictureItemArgs { get; } = new DefaultDisplayArgs();
}
