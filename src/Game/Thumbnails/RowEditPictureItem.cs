namespace QuietPieces.Game.Thumbnails;

/// <summary>A row of My Puzzles. The first one may begin with the way to an own photo.</summary>
public sealed class RowEditPictureItem : ViewHolder
{
    private const string Row03 = "/RowItem/RowEditPictureItem03";
    [Setting] public List<PictureEditItem> _displayEditItem = [];
    [Setting] public List<RectTransform> _shadows = [];
    [Setting] public SceneObject? _importButton;
    private PictureItemBuilder? _pictureItemBuilder;

    public static string GetPrefabPath() => (_Global.IsPad ? "Prefab/uGUI_Pad" : "Prefab/uGUI") + Row03;

    public override float GetSize(object? meta) => RowPictureItem.GetSize();

    public override bool ShouldDisable() => true;

    public void SetPictureItemBuilder(PictureItemBuilder builder) => _pictureItemBuilder = builder;

    public List<PictureEditItem> GetDisPlayPictureItems() => _displayEditItem;

    public void SetPictureMeta(int rowPosition, PictureEditMeta?[] entries)
    {
        if (_pictureItemBuilder is not { } builder) throw new InvalidOperationException("please set SetPictureItemBuilder first");
        while (_displayEditItem.Count < entries.Length) AddCell(RowPictureItem.AddCell(Owner, [.. _displayEditItem.Select(static e => e.Transform)], _shadows));
        for (int i = 0; i < _displayEditItem.Count; i++)
        {
            var entry = i < entries.Length ? entries[i] : null;
            if (entry is null) _displayEditItem[i].HiddenPictureItem();
            else _displayEditItem[i].BindData(builder, entry);
            _shadows[i].Owner.Active = entry is not null;
        }

        SetImportPictureBtn(rowPosition, entries);
    }

    public void SetImportPictureBtn(int rowPosition, PictureEditMeta?[] entries)
    {
        if (_importButton is not { } button) return;
        button.Active = MyArtManager.JigsawLocalPicEnable && rowPosition == 0 && entries is [null, ..];
    }

    [Asset("Prefab/uGUI_Pad" + Row03)]
    private static SceneObject PadRow() => Row(3, RowPictureItem.PadHeight);

    [Asset("Prefab/uGUI" + Row03)]
    private static SceneObject PhoneRow() => Row(2, RowPictureItem.PhoneHeight);

    private static SceneObject Row(int count, float height) => RowPictureItem.Build<RowEditPictureItem>(count, height, static (row, cells, shadows) =>
    {
        row._shadows = shadows;
        cells.ForEach(row.AddCell);
        var first = row._displayEditItem[0].Transform;
        var import = row.Owner.Child("ImportPicture").Size(first.Rect.Width, first.Rect.Height).At(Anchor.TopLeft);
        (import.Transform.Pivot, import.Transform.AnchoredPosition) = (first.Pivot, first.AnchoredPosition);
        MyArtImportPictureBtn.Build(import);
        import.Active = false;
        row._importButton = import;
    });

    /// <summary>What My Puzzles lays around a picture.</summary>
    private void AddCell(SceneObject cell)
    {
        var (size, place) = (cell.Transform.Rect.Size, cell.Transform.AnchoredPosition);
        var edit = Owner.Child("PictureEditItem").Size(size.X, size.Y).At(Anchor.TopLeft);
        (edit.Transform.Pivot, edit.Transform.AnchoredPosition) = (new(0.5f), place);
        cell.SetParent(edit);
        cell.Stretch();
        // The mark lies over the picture, so the cell answers the hand in its place.
        var mark = edit.Child("Background").Stretch().With<Image>(i => (i.Color, i.Radius) = (Tokens.Teal.WithAlpha(0.35f), Tokens.HomeThumbnailCorner)).With<CanvasGroup>(g => g.Alpha = 0);
        mark.Child("Image").Size(88, 88).At(Anchor.TopRight, -24, -24).With<Image>(i => (i.Radius, i.RaycastTarget) = (44, false))
            .Child("Tick").Icon("ResArt/Image/Icons/check", 52, Color.White);
        edit.With<PressLook>(static p => p.Hovered = 0.98f).With<PictureEditItem>();
        _displayEditItem.Add(edit.Get<PictureEditItem>()!);
    }
}
