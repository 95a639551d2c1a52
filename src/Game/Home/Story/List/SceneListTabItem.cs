using System.Globalization;

namespace QuietPieces.Game.Home;

/// <summary>On the Story tab a scene also tells how much of it is repaired.</summary>
public sealed class SceneListTabItem : SceneListItem
{
    private const float AfterBook = 0.8f, HandComes = 0.5f;
    private const int GuideWithBook = 2;

    /// <summary>Narrower ones would be nothing but seams.</summary>
    private const float NarrowestField = 30;

    [Setting] public SceneObject obj_AllProgressInfo = null!;
    [Setting] public Label txt_Progress = null!;
    [Setting] public RectTransform img_Progress = null!;
    [Setting] public SceneObject seam = null!;
    [Setting] public float PROGRESSBARMAXVALUE;
    private readonly List<SceneObject> _seams = [];

    protected override float ColourSeconds => 1 / 3f;

    protected override void OnItemClickEnterScenePoint() { }

    protected override void RefreshLock()
    {
        base.RefreshLock();
        ShowProgress(false);
    }

    protected override void RefreshUnlocking()
    {
        base.RefreshUnlocking();
        ShowProgress(false);
    }

    protected override void RefreshStarted()
    {
        base.RefreshStarted();
        ShowProgress(true);
    }

    protected override void RefreshFinished()
    {
        base.RefreshFinished();
        ShowProgress(false);
    }

    protected override void RefreshReplay()
    {
        base.RefreshReplay();
        ShowProgress(false);
    }

    /// <summary>When a page has told of the new chapter, its end is awaited.</summary>
    protected override void SetAniShow(bool show)
    {
        CoroutineUtil.CancelDispatch(StartUnlock);
        animator.Enabled = show;
        if (!show) return;
        if (StoryTabBar.GetTabStoryGuideMod() == GuideWithBook) CoroutineUtil.DispatchAfter(AfterBook, StartUnlock);
        else StartUnlock();
    }

    protected override void AnimationEnd()
    {
        UnblockClick();
        State = SceneListItemState.Started;
        RefreshView();
        Later.After(HandComes, CreateGuideHand, Owner);
    }

    private void StartUnlock()
    {
        if (animator != null) animator.Play(Unlock);
    }

    private void ShowProgress(bool show)
    {
        obj_AllProgressInfo.Active = show;
        if (_sceneData is not { } scene) return;
        int done = scene.FinishedItemCount(), all = scene.ActionCount;
        txt_Progress.Text = string.Create(CultureInfo.InvariantCulture, $"{done}/{all}");
        img_Progress.SetSizeDeltaX(all == 0 ? 0 : PROGRESSBARMAXVALUE * done / all);
        ShowSeams(PROGRESSBARMAXVALUE / Math.Max(1, all) < NarrowestField ? 1 : all);
    }

    /// <summary>One field for each repair.</summary>
    private void ShowSeams(int fields)
    {
        for (int i = 1; i < Math.Max(fields, _seams.Count + 1); i++)
        {
            if (i > _seams.Count) _seams.Add(seam.Clone(seam.Parent));
            _seams[i - 1].Active = i < fields;
            _seams[i - 1].Transform.SetAnchoredPositionX(PROGRESSBARMAXVALUE * i / Math.Max(1, fields));
        }
    }
}
