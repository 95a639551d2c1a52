namespace QuietPieces.Game.Play;

/// <summary>The card between two parts of a large puzzle. It goes by itself, and the next part begins while it flies off.</summary>
public sealed class JigsawFragmentCompleteAlert : BaseUI
{
    private const float ShowTime = 3;
    private const float ShowADTime = 1.5f;
    private JigsawFragmentCompleteView _view = null!;
    private JigsawDifficultyFragment _fragment = null!;
    private Action? _callback;
    private Action? _showAdCallback;
    private Action? _fadeOut;
    private bool _isCanClickFadeOut = true;

    static JigsawFragmentCompleteAlert() => Statics.OnReset(static () =>
    {
        EAnimEvent1.Clear();
        EAnimEvent2.Clear();
    });

    /// <summary>The card has reached its burst.</summary>
    public static ShareEvent EAnimEvent1 { get; } = ShareEvent.BuildEvent("JigsawFragmentCompleteAlertAnim1");

    /// <summary>It has gone.</summary>
    public static ShareEvent EAnimEvent2 { get; } = ShareEvent.BuildEvent("JigsawFragmentCompleteAlertAnim2");

    private static bool CanSkip => QelXMaster.GameConfigBoolValue("jigsaw_zun_part_complete_skip_switch");

    /// <summary>
    /// A part that was whole before it began ends while the last card still flies off. Then the puzzle goes on without one.
    /// </summary>
    public static void ShowAlert(JigsawDifficultyFragment part, JigsawMetaMgr mgr, Action done, Action advert)
    {
        if (!MgrUI.instance.Push<JigsawFragmentCompleteAlert>(null, part, mgr, done, advert)) done();
    }

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.PopupJigsawStageComplete;

    public override bool OnBackPressed() => false;

    /// <summary>It comes and goes by motions of its own.</summary>
    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) => [AnimationParams.DefaultWaitAni(0, 0), AnimationParams.DefaultWaitAni(0, 0)];

    public override AnimationParams[] GetTransitionAnimationParams(AnimationParams enter, AnimationParams exit) => GetNormalAnimationParams(enter, exit);

    public override void OnCreated()
    {
        base.OnCreated();
        (_fragment, _callback, _showAdCallback) = ((JigsawDifficultyFragment)_param![0], (Action)_param[2], (Action)_param[3]);
        _view = panel.Get<JigsawFragmentCompleteView>()!;
        _view.Init(_fragment, (JigsawMetaMgr)_param[1], () => _view.ShowFadeInAnim(OnShowPieceCount));
        _view.OnSkip = Skip;
        if (CanSkip && !_fragment.IsLast()) _showAdCallback();
    }

    public override void OnWillDisappear()
    {
        base.OnWillDisappear();
        // Nothing of it is to be seen any more. A piece that is grabbed now is grabbed.
        MgrUI.instance.UISlide.SetClickAble(true);
    }

    protected override string GetPrefabPath() => JigsawFragmentCompleteView.Path;

    private void OnShowPieceCount()
    {
        if (JigsawRepository.GetIsOpenEveryPartGivePiece() && !_fragment.IsLast()) _view.ShowPieceAni(_fragment.GetMetaIDs().Count);
        if (!CanSkip && !_fragment.IsLast()) Later.After(ShowADTime, () => _showAdCallback!(), _view.Owner);
        _fadeOut = FadeOut;
        QelCoroutineUtil.DispatchAfter(ShowTime, _view.Owner, _fadeOut);
        if (CanSkip) _view.ShowSkipAni();
    }

    private void Skip()
    {
        if (!_isCanClickFadeOut) return;
        QelCoroutineUtil.CancelDispatch(_view.Owner, _fadeOut);
        FadeOut();
        var difficulty = (JigsawDifficultyInfo)_fragment.Difficulty;
        QelAppLogUtil.LogAppAction("jigsaw_part_complete_skip", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>
        {
            ["part_skip_number"] = _fragment.Index + 1, ["part_count"] = _fragment.FragmentCount(), ["pieces_count"] = difficulty.PieceCount,
            ["shape_normal"] = difficulty.ShapeType == JigsawShapeType.Normal ? 1 : 0,
        });
    }

    private void FadeOut()
    {
        _isCanClickFadeOut = false;
        _view.ShowFadeOutAnim(_callback!, () => MgrUI.instance.Pop(this, null));
    }
}
