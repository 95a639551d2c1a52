using static QuietPieces.Game.Gallery.RowItemMeta;

namespace QuietPieces.Game.Gallery;

/// <summary>Everything there is: themes, collections and all pictures. It also works on a page without tabs.</summary>
public sealed class PageGallery1 : TabPageBase
{
    /// <summary>A template for each kind of row.</summary>
    private static readonly Dictionary<GalleryItemUiType, Func<string>> Templates = new()
    {
        [GalleryItemUiType.ExploreTitle] = static () => "Prefab/uGUI/PageGalleryNew/ExploreTitle",
        [GalleryItemUiType.Category49] = static () => "Prefab/uGUI/Category/Category49/Category49",
        [GalleryItemUiType.CategoryBlank] = static () => "Prefab/uGUI/Category/CategoryBlank",
        [GalleryItemUiType.AllTitle] = static () => "Prefab/uGUI/PageGallery/AllPicsText",
        [GalleryItemUiType.PictureItem] = RowPictureItem.GetPrefabPath,
        [GalleryItemUiType.Story] = static () => "Prefab/uGUI/PageGalleryNew/Style/Story/StyleStory",
        [GalleryItemUiType.Topic] = static () => "Prefab/uGUI/PageGallery/Style/900/Style900",
    };

    private ScrollRectFaster? scroll;

    public override ScrollRectFaster? GetScrollRectFaster() => scroll;

    public override PageSourceType GetPageSourceType() => PageSourceType.GalleryAll;

    public override IconSlidData? GetIconSlidData() => scroll is null ? null : new IconSlidData(scroll, scroll.Content);

    protected override void OnEnable()
    {
        if (scroll is null) Init();
    }

    private void Init()
    {
        var view = Owner.Find("Scroll View")!;
        scroll = view.Part<ScrollRectFaster>();
        RecycleView = view.Transform.GetOrAddComponent<RecycleView>();
        var adapter = view.Transform.GetOrAddComponent<PageGalleryAdapter>();
        adapter.Init(this);
        foreach (var (kind, path) in Templates) adapter.SetTempView((int)kind, StaticResourceLoader.Load<SceneObject>(path())!);
        RecycleView.Init(scroll, adapter, _Global.SafeTop, TabBarBase.GetTabBarBlockHeight() + MainPageStyle.StoryWindowRoom);
        Owner.Part<RecycleBtnToTop>("RecycleBtnToTop").Init(scroll, RecycleView, scroll.Content, 274, 239);
    }

    private sealed class PageGalleryAdapter : RecycleAdapter<ViewHolder>
    {
        private readonly PictureItemBuilder _builder =
            new(null, PictureDisplayEnum.RealTime, new ItemSource(PageSourceType.GalleryAll), PictureIconStyle.TodayNewGalleryBoard);
        private List<RowItemMeta> _galleryItemMetas = [];
        private PageGallery1 _pageGallery1 = null!;

        public void Init(PageGallery1 page)
        {
            (_pageGallery1, _galleryItemMetas) = (page, GalleryItemMgr.Instances().GetItemMetas());
            GalleryItemMgr.Instances().AddDataChangedListener(DataChanged);
        }

        public override ViewHolder OnCreateView(SceneObject parent, int viewType)
        {
            var row = CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!;
            if (row.Get<IGalleryStrip>() is { } strip) strip.SetParentScrollRect(_pageGallery1.scroll!);
            return row.Part<ViewHolder>();
        }

        public override void OnBindView(ViewHolder view, int position)
        {
            switch (_galleryItemMetas[position])
            {
                case ThemesRowMeta themes:
                    ((Category49)view).SetMold(themes);
                    break;
                case RowPictureItemMode pictures:
                    ((RowPictureItem)view).SetPictureItemBuilder(_builder);
                    ((RowPictureItem)view).SetPictureMeta(pictures.Builders);
                    break;
                case StoryRowMeta books:
                    ((StyleStory)view).SetMold(books);
                    break;
                case RowStyleItemMode column:
                    ((Style900)view).SetMold(column);
                    break;
            }
        }

        /// <summary>Another list has other rows.</summary>
        public override object? Lengths => _galleryItemMetas;

        public override int GetItemCount() => _galleryItemMetas.Count;

        public override int GetItemViewType(int position) => (int)_galleryItemMetas[position].ViewType;

        public override object? GetViewMeta(int position) => _galleryItemMetas[position];

        /// <summary>Every row above the pictures counts as one, so that it stays in sight as well.</summary>
        public override int? PicturesAbove(int position, int columns)
        {
            int first = _galleryItemMetas.FindIndex(static row => row is RowPictureItemMode);
            return first < 0 || position < first ? position : first + (position - first) * columns;
        }

        public override void Regroup() => _galleryItemMetas = GalleryItemMgr.Regroup(_galleryItemMetas);

        protected override void OnDestroy() => GalleryItemMgr.Instances().RemoveDataChangedListener(DataChanged);

        private void DataChanged()
        {
            _galleryItemMetas = GalleryItemMgr.Instances().GetItemMetas();
            GetRecycleView().GetLayoutManager()!.RowsAreNew();
            GetRecycleView().ReSetToTop(true);
        }
    }
}

/// <summary>Titles, and rows without a life of their own.</summary>
public sealed class PageGalleryViewHolder : ViewHolder
{
    public override float GetSize(object? meta) => Transform.Rect.Height;
}

/// <summary>A row that moves to the side inside the page.</summary>
public interface IGalleryStrip
{
    /// <summary>Gets what moves up and down.</summary>
    void SetParentScrollRect(ScrollRectFaster page);
}
