namespace QuietPieces.Game.Thumbnails;

/// <summary>A row of pictures on a long list.</summary>
public class RowPictureItem : ViewHolder
{
    internal const float PhoneHeight = 511, PadHeight = 493;

    /// <summary>So far the card of a shadow stays behind its picture, which shrinks while it is pressed.</summary>
    private const float Hidden = 12;
    [Setting] public List<PictureItem> _displayPictureItem = [];
    [Setting] public List<RectTransform> shadowBgList = [];
    private PictureItemBuilder _pictureItemBuilder = null!;

    public static string GetPrefabPath() => $"Prefab/uGUI{(_Global.IsPad ? "_Pad" : "")}/RowItem/RowPictureItem03";

    public static float GetSize() => _Global.IsPad ? PadHeight : PhoneHeight;

    public override float GetSize(object? meta) => GetSize();

    public override bool ShouldDisable() => true;

    public void SetPictureItemBuilder(PictureItemBuilder builder) => _pictureItemBuilder = builder;

    public List<PictureItem> GetDisPlayPictureItems() => _displayPictureItem;

    /// <summary>Places without a picture stay empty.</summary>
    public void SetPictureMeta(PictureMeta?[] pictures, PictureItemBuilder[]? builders = null)
    {
        for (int i = 0; i < _displayPictureItem.Count; i++)
        {
            var picture = i < pictures.Length ? pictures[i] : null;
            if (picture is null) _displayPictureItem[i].HiddenPictureItem();
            else _displayPictureItem[i].BindData(builders?[i] ?? _pictureItemBuilder, picture);
            if (i < shadowBgList.Count) shadowBgList[i].Owner.Active = picture is not null;
        }
    }

    [Asset("Prefab/uGUI_Pad/RowItem/RowPictureItem03")]
    internal static SceneObject PadRow() => Row(3, PadHeight);

    [Asset("Prefab/uGUI/RowItem/RowPictureItem03")]
    internal static SceneObject PhoneRow() => Row(2, PhoneHeight);

    /// <summary>Cells that fill the screen from this distance on, with their shadows below all of them.</summary>
    internal static SceneObject Build<T>(int count, float height, Action<T, List<SceneObject>, List<RectTransform>> set, float? from = null)
        where T : Component, new()
    {
        const float gap = Tokens.ThumbnailGap;
        float left = from ?? Tokens.PageMargin;
        float size = (Screen.Width - left - Tokens.PageMargin - (count - 1) * gap) / count;
        var row = new SceneObject("Row").Size(Screen.Width, height).At(Anchor.TopLeft);
        var (cells, shadows) = (new List<SceneObject>(), new List<RectTransform>());
        for (int i = 0; i < count; i++)
        {
            shadows.Add(row.Child("Shadow" + i).Size(size - 2 * Hidden, size - 2 * Hidden).At(Anchor.TopLeft, left + i * (size + gap) + Hidden, -Hidden).Fill(Tokens.Card, Tokens.HomeThumbnailCorner - Hidden).Shadow().Transform);
            shadows[i].Owner.Get<Image>()!.RaycastTarget = false;
        }

        for (int i = 0; i < count; i++)
        {
            var cell = PictureItem.Build(row, "PictureItem", size).At(Anchor.TopLeft);
            // From its middle, so that it shrinks onto itself.
            cell.Transform.Pivot = new(0.5f);
            cell.Transform.AnchoredPosition = new(left + i * (size + gap) + size / 2, -size / 2);
            cells.Add(cell);
        }

        return row.With<T>(c => set(c, cells, shadows));
    }

    private static SceneObject Row(int count, float height) => Build<RowPictureItem>(count, height, static (row, cells, shadows) =>
        (row._displayPictureItem, row.shadowBgList) = ([.. cells.Select(static c => c.Get<PictureItem>()!)], shadows));
}
