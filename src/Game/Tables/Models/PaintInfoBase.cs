namespace QuietPieces.Game.Tables;

/// <summary>A picture as it was clicked: with the place it was shown in and the item that showed it.</summary>
public abstract class PaintInfoBase(PictureMeta pictureMeta, ItemSource? itemSource, BasePictureItem? basePictureItem)
{
    public PictureMeta PictureMeta { get; } = pictureMeta;

    public ItemSource? ItemSource { get; } = itemSource;

    public BasePictureItem? BasePictureItem { get; } = basePictureItem;

    public abstract void Reset();

    protected virtual Dictionary<string, object?>? PictureClickFlurryEvents() => null;

    protected virtual Dictionary<string, object?>? PictureClickESEvents() => null;
}
