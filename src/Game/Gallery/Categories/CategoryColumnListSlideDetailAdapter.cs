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
        FindPictures();
        return true;
    }

    /// <summary>Those of today: a new day may bring one.</summary>
    public void FindPictures()
    {
        if (_categoryRawMeta is not { } category) return;
        var model = CategoryActions.GetCategoryColumnDetailSlideModel(category);
        CategoryDetailModelBase.CategoryItemSource = model.Source;
        _builder = new PictureItemBuilder(
            null, PictureDisplayEnum.RealTime, model.Source, PictureIconStyle.TodayNewGalleryBoard,
            cacheImageDisplayArgs: CacheImageDisplayArgs.CategoryColumnListSlide);
        var rule = model.FindLastSelectedRule();
        rule.Selected = true;
        DisplayMetas = model.PictureByRule(rule);
    }

    public override ViewHolder OnCreateView(SceneObject parent, int viewType) =>
        CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!.Get<CategoryColumnListSlideDetailViewHolder>()!;

    public override void OnBindView(ViewHolder view, int position)
    {
        try
        {
            int beside = CategoryColumnListSlideDetailViewHolder.Beside(Columns.Count);
            PreDownloadIconMgr.PreDownloadIconsIfNeeded(DisplayMetas, position * beside, true);
            var row = (CategoryColumnListSlideDetailViewHolder)view;
            row.Fit();
            row.SetPictureItemBuilder(_builder);
            row.SetPictureMeta(QelListUtils.GetMetasInRow(position, DisplayMetas, beside));
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.HandledException, "CategoryColumnListSlide Error", e, null, FatalLevel.Normal);
        }
    }

    /// <summary>All rows are equal.</summary>
    public override object? Lengths => this;

    public override int GetItemCount()
    {
        int beside = CategoryColumnListSlideDetailViewHolder.Beside(Columns.Count);
        return (DisplayMetas.Count + beside - 1) / beside;
    }

    public override int? PicturesAbove(int position, int columns) => position * CategoryColumnListSlideDetailViewHolder.Beside(columns);
}

/// <summary>
/// A row of smaller pictures. As many as fit beside the column of names share its width, so it ends where every other list does; none is smaller
/// than on the canvas alone.
/// </summary>
public sealed class CategoryColumnListSlideDetailViewHolder : RowPictureItem
{
    public static float Height => _Global.IsPad ? 392 : 375;

    private static float Step => (Room(Columns.Least) + Tokens.ThumbnailGap) / Columns.Least;

    private static float Scale => Room(Columns.Count) / (Beside(Columns.Count) * Step - Tokens.ThumbnailGap);

    /// <summary>Pictures in a row, where other lists have so many columns.</summary>
    public static int Beside(int columns) => (int)((Room(columns) + Tokens.ThumbnailGap) / Step);

    public override float GetSize(object? meta) => Height * Scale;

    public void Fit()
    {
        const float from = CategoryColumnListTemplate.PicturesFrom;
        Transform.LocalScale = new Vector2(Scale);
        Transform.SetAnchoredPositionX(from * (1 - Scale));
    }

    private static float Room(int columns) => Columns.PageWidthOf(columns) - CategoryColumnListTemplate.PicturesFrom - Tokens.PageMargin;
}
