namespace QuietPieces.Game.Gallery;

/// <summary>The pictures that came out in the last weeks, day by day. Gets what reports shall say about them.</summary>
public sealed class DailyNewSlide : BaseUI
{
    private SceneObject backBtn = null!;
    private RecycleView _recycleView = null!;
    private DailyNewAdapter _dailyNewAdapter = null!;
    private ScrollRectFaster _scrollRect = null!;

    public override PageSourceType GetPageName() => PageSourceType.DailyNew;

    public override TransitionStyle GetTransitionStyle() => new(true, true, false);

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultFadeAni(0.28f, 0.28f), AnimationParams.DefaultFadeAni(0.28f, 0.28f)];

    public override AnimationParams[] GetTransitionAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultTransitionAni(), AnimationParams.DefaultTransitionAni()];

    /// <summary>The page above may have watched its own list.</summary>
    public override void OnWillAppear()
    {
        base.OnWillAppear();
        CategoryDetailSlideMgr.Instance.Init(_scrollRect);
    }

    protected override string GetPrefabPath() =>
        _Global.IsPad ? "Prefab/uGUI_Pad/DailyNew/DailyNewSlide" : "Prefab/uGUI/DailyNew/DailyNewSlide";

    protected override bool initUI()
    {
        backBtn = panel.Part<SceneObject>("BtnBack");
        backBtn.Transform.AnchoredPosition -= new Vector2(0, _Global.SafeTop);
        MgrInput.Get(backBtn).onClick = _ => CloseSlide();
        var view = panel.Part<SceneObject>("Scroll View");
        _scrollRect = view.Part<ScrollRectFaster>();
        _recycleView = view.Transform.GetOrAddComponent<RecycleView>();
        _dailyNewAdapter = view.Transform.GetOrAddComponent<DailyNewAdapter>();
        var templates = _scrollRect.Content.Owner;
        _dailyNewAdapter.InitData(
            new()
            {
                [DailyNewMode.UiTYpe.Today] = templates.Part<SceneObject>("TodayItem"),
                [DailyNewMode.UiTYpe.Date] = templates.Part<SceneObject>("DailyNewDate"),
                [DailyNewMode.UiTYpe.PictureMeta] = templates.Part<SceneObject>("DailyPictureItem"),
            },
            _param is [Dictionary<string, object?> extra, ..] ? extra : null);
        _recycleView.Init(_scrollRect, _dailyNewAdapter, 0, 200);
        panel.Part<RecycleBtnToTop>("RecycleBtnToTop").Init(_scrollRect, _recycleView, _scrollRect.Content, 35, 0);
        panel.Part<CeilingBar>("Top").Init(_scrollRect, QelLanguage.GetTextWithId(100005, "New pictures"), DailyNewViewHolder.TodayHeight);
        return base.initUI();
    }

    private void CloseSlide()
    {
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        MgrUI.instance.Pop(this, null);
    }
}
