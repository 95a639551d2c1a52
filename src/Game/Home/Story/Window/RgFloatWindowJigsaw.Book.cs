namespace QuietPieces.Game.Home;

// Makes way for the page that tells of a new chapter, and comes back after it.
public sealed partial class RgFloatWindowJigsaw
{
    private const float HidesAfter = 0.1f, SeenAfter = 0.05f, TellsAfter = 1;

    private CanvasGroup Group => Transform.GetOrAddComponent<CanvasGroup>();

    public void HideToPreParTabAni()
    {
        if (Tips is { } bubble) bubble.Active = false;
        Group.Alpha = 0;
        homeFloatAnimator.Enabled = false;
        foreach (var sparks in (Particles[])[tabLockTopParticleSystems, tabLockBottomParticleSystems, bookParticleSystems]) sparks.Clear();
        Later.After(HidesAfter, () =>
        {
            homeFloatAnimator.Enabled = true;
            homeFloatAnimator.Fire(IsHideTabAni);
        }, Owner);
    }

    public void ShowAni()
    {
        if (Tips is { } bubble) bubble.Active = true;
        homeFloatAnimator.Enabled = true;
        homeFloatAnimator.Fire(IsShowTabAni);
        bookParticleSystems.Play();
        Later.After(SeenAfter, () =>
        {
            Group.Alpha = 1;
            Later.After(TellsAfter, DelayShowTips, Owner);
        }, Owner);
    }

    public void DelayShowTips()
    {
        SetTipsText(book: true);
        ResetBubbleInterval();
        ShowTips();
    }
}
