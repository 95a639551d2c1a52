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
        var adapter = Scroll.Transform.GetOrAddComponent<PictureListAdapter>();
        var rule = _model.FindLastSelectedRule();
        rule.Selected = true;
        adapter.Init(_model.PictureByRule(rule), new(null, PictureDisplayEnum.RealTime, _model.Source, PictureIconStyle.TodayNewGalleryBoard));
        return adapter;
    }

    protected override void LayoutDifferentGo()
    {
        BackBtn = panel.Find("BtnBack")!;
        panel.Find("Title")!.Get<Label>()!.Text = "#" + _model.Title;
    }

    protected override float GetRecycleViewTopOffset() => 45;

    protected override float GetRecycleViewEndOffset() => _Global.SafeBottom + 200;
}
