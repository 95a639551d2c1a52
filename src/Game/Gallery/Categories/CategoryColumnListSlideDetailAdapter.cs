namespace QuietPieces.Game.Gallery;

/// <summary>The pictures of the theme that is chosen in the column.</summary>
public sealed class CategoryColumnListSlideDetailAdapter : RecycleAdapter<ViewHolder>
{
    private CmsCategoryRawMeta? _categoryRawMeta;
    private PictureItemBuilder _builder = null!;

    public List<PictureMeta> DisplayMetas { get; private set; } = [];

    /// <summary>False if it shows this category already.</summary>
    public bool Init(CmsCategoryRawMeta category)
    {
        if (category == _categoryRawMeta) return false;
        _categoryRawMeta = category;
        var model = CategoryActions.GetCategoryColumnDetailSlideModel(category);
        CategoryDetailModelBase.CategoryItemSource = model.Source;
        _builder = new PictureItemBuilder(
            null, PictureDisplayEnum.RealTime, model.Source, PictureIconStyle.TodayNewGalleryBoard,
            cacheImageDisplayArgs: CacheImageDisplayArgs.CategoryColumnListSlide);
        var rule = model.FindLastSelectedRule();
        rule.Selected = true;
        DisplayMetas = model.PictureByRule(rule);
        return true;
    }

    public override ViewHolder OnCreateView(SceneObject parent, int viewType) =>
        CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!.Get<CategoryColumnListSlideDetailViewHolder>()!;

    public override void OnBindView(ViewHolder view, int position)
    {
        try
        {
            PreDownloadIconMgr.PreDownloadIconsIfNeeded(DisplayMetas, position * QelListUtils.OneLineCount, true);
            var row = (CategoryColumnListSlideDetailViewHolder)view;
            row.SetPictureItemBuilder(_builder);
            row.SetPictureMeta(QelListUtils.GetMetasInRow(position, DisplayMetas));
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.HandledException, "CategoryColumnListSlide Error", e, null, FatalLevel.Normal);
        }
    }

    /// <summary>All rows are equal.</summary>
    public override object? Lengths => this;

    public override int GetItemCount() => (DisplayMetas.Count + QelListUtils.OneLineCount - 1) / QelListUtils.OneLineCount;
}

/// <summary>A row of smaller pictures.</summary>
public sealed class CategoryColumnListSlideDetailViewHolder : RowPictureItem
{
    public static float Height => _Global.IsPad ? 392 : 375;

    public override float GetSize(object? meta) => Height;
}
