namespace QuietPieces.Story;

/// <summary>The hand that points at a bubble: it comes, then it knocks again and again.</summary>
public sealed class GuideHandAnim : Component, IAnimator
{
    public const string Template = "MainStory/Prefab/ScenePage/GuideHand/GuideHand";
    public const string AniCount = "AniCount";
    public const string DisPlayAniName = "GuideHandAppearAnim";
    public const string LoopAniName = "GuideHandAnim";

    [Setting] public StateAnimator animator = null!;
    [Setting] public RectTransform handRect = null!;
    [Setting] public CanvasGroup group = null!;

    /// <summary>The hand goes after two rounds.</summary>
    [Setting] public bool isListShow;
    private int _aniCount;

    public void SetAnimUI(Vector2 handScenePos) => handRect.AnchoredPosition = handScenePos;

    public void PlayAnim()
    {
        Owner.Active = true;
        group.Alpha = 1;
        animator.Enabled = true;
        if (animator.Has(DisPlayAniName)) animator.Play(DisPlayAniName);
        else OnDisPlayAniEnd();
    }

    public void StopAnim()
    {
        if (this == null) return;
        animator.Enabled = false;
        group.Alpha = 0;
        Owner.Active = false;
    }

    public void OnDisPlayAniEnd() => animator.Play(LoopAniName);

    public void OnAnimationStart()
    {
        if (!isListShow || _aniCount <= 1) return;
        Owner.Active = false;
        SetCount(0);
    }

    public void OnAnimationEnd()
    {
        if (isListShow) SetCount(_aniCount + 1);
    }

    protected override void OnAwake()
    {
        animator.On(nameof(OnDisPlayAniEnd), OnDisPlayAniEnd);
        animator.On(nameof(OnAnimationStart), OnAnimationStart);
        animator.On(nameof(OnAnimationEnd), OnAnimationEnd);
    }

    private void SetCount(int count) => animator.Set(AniCount, _aniCount = count);
}
