namespace QuietPieces.Game.Play;

/// <summary>Offers square pieces only.</summary>
public class JigsawSelectDifficultyViewRotate : JigsawSelectDifficultyViewBase
{
    [Setting] public Label titleText = null!;
    [Setting] public Label startText = null!;
    [Setting] public Label tipText = null!;
    [Setting] public Label onText = null!;
    [Setting] public Label offText = null!;
    [Setting] public JigsawRotateToggle toggle = null!;
    [Setting] public RectTransform backButtonBg = null!;

    public override void SetIsRotate(bool on) => toggle.Set(on, animate: true, force: false);

    public override void AddToggleListener(Action action) => MgrInput.Get(toggle.button).onClick += _ => action();

    protected override void OnStart()
    {
        base.OnStart();
        titleText.Text = QelLanguage.GetTextWithId(700016, "Select Difficulty");
        startText.Text = QelLanguage.GetTextWithId(700014, "Start Now");
        tipText.Text = QelLanguage.GetTextWithId(700017, "Rotate Pieces");
        (onText.Text, offText.Text) = (QelLanguage.GetTextWithId(700018, "On"), QelLanguage.GetTextWithId(700019, "Off"));
        toggle.Set(IsToggleOpen, animate: false, force: true);
        MoveDownByTopY(backButtonBg);
        MoveDownByTopY(titleText.Transform);
    }
}

/// <summary>The same on a large page in brown, with a plain switch.</summary>
public sealed class JigsawSelectDifficultyViewRotateBible : JigsawSelectDifficultyViewRotate
{
    private const float KnobX = 23, Seconds = 0.3f;
    [Setting] public Image toggleBg = null!;
    [Setting] public RectTransform toggleCircle = null!;
    [Setting] public RectTransform titleBg = null!;

    public override void SetIsRotate(bool on)
    {
        Tween.Kill(toggleCircle);
        toggleCircle.LocalMoveXTo(on ? KnobX : -KnobX, Seconds);
        toggleBg.Color = (on ? UIColorHelper.Brown125 : UIColorHelper.Brown193).WithAlpha(on ? 1 : 0.3f);
    }

    protected override void OnStart()
    {
        base.OnStart();
        tipText.Text = "Rotate";
        titleBg.SizeDelta += new Vector2(0, _Global.SafeTop);
        if (!_Global.IsPad) return;
        // A taller screen has room for a larger picture.
        float room = MathF.Min(1, (_Global.CanvasHeight - 2048) / 410);
        this.Part<RectTransform>("Bg/UIGroup").AnchoredPosition = new Vector2(0, 100 * room + 307);
        this.Part<RectTransform>("Bg/Shadow").SizeDelta = new Vector2(300 * room + 900);
    }
}

/// <summary>Says what the numbers mean, and has its switch in a box beside the words.</summary>
public sealed class JigsawSelectDifficultyViewBox : JigsawSelectDifficultyViewBase
{
    private const float DefaultRotateTextWidth = 115;
    [Setting] public Label titleText = null!;
    [Setting] public Label startText = null!;
    [Setting] public Label tipText = null!;
    [Setting] public RectTransform rotateText = null!;
    [Setting] public RectTransform titleBg = null!;
    [Setting] public JigsawBoxRotateToggle toggle = null!;

    public override void SetIsRotate(bool on) => toggle.ToggleStatus(on);

    public override void AddToggleListener(Action action) => MgrInput.Get(toggle.Owner).onClick += _ => action();

    protected override void OnStart()
    {
        base.OnStart();
        titleText.Text = QelLanguage.GetTextWithId(700016, "Select Difficulty");
        startText.Text = QelLanguage.GetTextWithId(700014, "Start Now");
        tipText.Text = QelLanguage.GetTextWithId(700041, "Number of Pieces");
        SetUIPos();
        toggle.DoTweenAnime(IsToggleOpen);
    }

    /// <summary>Words of another length make their box wider or narrower.</summary>
    private void SetUIPos()
    {
        TextUtility.BestFitWidth(rotateText.Owner.Part<Label>());
        rotateText.Owner.Parent!.Transform.SizeDelta += new Vector2(rotateText.Rect.Width - DefaultRotateTextWidth, 0);
        var top = new Vector2(0, _Global.SafeTop);
        titleBg.SizeDelta += top;
        titleText.Transform.AnchoredPosition -= top;
        close.Transform.AnchoredPosition -= top;
    }
}

/// <summary>Nothing but numbers.</summary>
public sealed class JigsawSelectDifficultyViewCount : JigsawSelectDifficultyViewBase
{
    [Setting] public Label bottomTip = null!;
    [Setting] public Label startText = null!;

    public override void SetIsRotate(bool on) { }

    public override void AddToggleListener(Action action) { }

    protected override void OnStart()
    {
        base.OnStart();
        startText.Text = QelLanguage.GetTextWithId(700014, "Start Now");
        bottomTip.Text = QelLanguage.GetTextWithId(700013, "Select jigsaw pieces and start.");
    }
}
