namespace QuietPieces.Game.Gallery;

/// <summary>The pictures of one theme under its name.</summary>
public sealed class TodayCategorySlide : CategoryDetailBase
{
    private TodayCategorySlideModel _model = null!;

    protected override string GetPrefabPath() => "Prefab/uGUI/Category/TodayCategorySlide";

    protected override void PrepareData(CategoryDetailModelBase model)
    {
        _model = (TodayCategorySlideModel)model;
        if (JigsawReferralMgr.IsJigsawSecondPage(model.ID)) model.Source.IsFromJigsawSecondLevelPage = true;
    }

    protected override RecycleAdapter<ViewHolder> InitRecycleAdapter()
    {
        var adapter = Scroll.Transform.GetOrAddComponent<TodayCategorySlideAdapter>();
        adapter.SetTempView(PictureViewType, StaticResourceLoader.Load<SceneObject>(RowPictureItem.GetPrefabPath())!);
        adapter.Init(_model);
        return adapter;
    }

    protected override void LayoutDifferentGo()
    {
        BackBtn = panel.Find("BtnBack")!;
        panel.Find("Title")!.Get<Label>()!.Text = "#" + _model.Title;
    }

    protected override float GetRecycleViewTopOffset() => 45;

    protected override float GetRecycleViewEndOffset() => _Global.SafeBottom + 200;

    private sealed class TodayCategorySlideAdapter : RecycleAdapter<ViewHolder>
    {
        private List<PictureMeta> _displayMetas = [];
        private PictureItemBuilder _builder = null!;

        public void Init(TodayCategorySlideModel model)
        {
            _builder = new PictureItemBuilder(null, PictureDisplayEnum.RealTime, model.Source, PictureIconStyle.TodayNewGalleryBoard);
            var rule = model.FindLastSelectedRule();
            rule.Selected = true;
            _displayMetas = model.PictureByRule(rule);
        }

        public override ViewHolder OnCreateView(SceneObject parent, int viewType)
        {
            var row = CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!.Get<RowPictureItem>()!;
            row.SetPictureItemBuilder(_builder);
            return row;
        }

        public override void OnBindView(ViewHolder view, int position) =>
            ((RowPictureItem)view).SetPictureMeta(QelListUtils.GetMetasInRow(position, _displayMetas));

        /// <summary>All rows are equal.</summary>
        public override object? Lengths => this;

        public override int GetItemCount() => (_displayMetas.Count + Columns.Count - 1) / Columns.Count;

        public override int GetItemViewType(int position) => PictureViewType;

        public override int? PicturesAbove(int position, int columns) => position * columns;
    }
}
