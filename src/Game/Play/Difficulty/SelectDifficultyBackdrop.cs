namespace QuietPieces.Game.Play;

/// <summary>The page below, as it was when this one was opened. It stays in its place while the page rises over it, and darkens on the way.</summary>
public sealed class SelectDifficultyBackdrop : Component
{
    /// <summary>So long after its last change a window has its shape, and the page its pictures.</summary>
    private const float WindowRests = 0.5f;
    [Setting] public RectTransform holder = null!;
    [Setting] public WindowPicture picture = null!;
    [Setting] public Image dim = null!;
    [Setting] public CanvasGroup group = null!;
    private BaseUI? _below;
    private Routine? _following;

    private static BaseUI? TopPage => MgrUI.instance.GetSlideStacks().Concat(MgrUI.instance.GetPopupStacks()).MaxBy(static page => page.PageOder);

    public void TakePicture()
    {
        PressLook.LetGo();
        _below = MgrUI.instance.CurTopSlide;
        picture.TakePageInFront();
    }

    /// <summary>Before this page moves: a window that changed a moment ago has no picture yet.</summary>
    public void EndFollowing()
    {
        if (_following is null) return;
        _following.Stop();
        _following = null;
        if (!picture.Owner.Active) TakeAnew();
    }

    protected override void OnEnable() => Screen.WindowChanged += Follow;

    protected override void OnDisable() => Screen.WindowChanged -= Follow;

    protected override void OnLateFrame()
    {
        float y = Transform.LocalPosition.Y;
        holder.AnchoredPosition = new Vector2(0, -y);
        dim.SetAlpha(Tokens.Dim.A * (1 - Math.Clamp(MathF.Abs(y) / _Global.CanvasHeight, 0, 1)));
    }

    private void Follow()
    {
        _following?.Stop();
        _following = this.StartRoutine(ShowPageItself());
    }

    /// <summary>A picture has the shape of its window. In another one the page is there in its place, until that has been laid out.</summary>
    private IEnumerator<Wait?> ShowPageItself()
    {
        while (MgrUI.instance.IsMoving) yield return null;
        if (_below is not { Died: false } below) yield break;
        below.GetPanel().Show();
        picture.Owner.Active = false;
        yield return Wait.Seconds(WindowRests);
        // A question that lies over this page is no part of the one below, nor while it goes.
        while (MgrUI.instance.IsMoving || TopPage?.GetPanel() != Owner) yield return null;
        _following = null;
        TakeAnew();
    }

    private void TakeAnew()
    {
        MgrToast.Clear();
        group.Alpha = 0;
        picture.Take();
        group.Alpha = 1;
        picture.Owner.Active = true;
        if (_below is { Died: false } below) below.GetPanel().Hide();
    }
}
