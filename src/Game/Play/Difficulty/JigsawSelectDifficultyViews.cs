namespace QuietPieces.Game.Play;

/// <summary>Offers square and round pieces.</summary>
public sealed class JigsawSelectDifficultyRound : JigsawSelectDifficultyViewBase
{
    private const float Seconds = 0.24f;
    [Setting] public Label titleText = null!;
    [Setting] public Label startText = null!;
    [Setting] public Label tipText = null!;
    [Setting] public SceneObject roundPieceButton = null!;
    [Setting] public Image iconNormalPiece = null!;
    [Setting] public Image iconRoundPiece = null!;
    [Setting] public RectTransform toggleSlide = null!;
    [Setting] public SceneObject rotateButton = null!;
    [Setting] public SceneObject roundPieceIcon = null!;
    [Setting] public JigsawBoxRotateToggle? toggle;

    private IReadOnlyList<JigsawDifficulty> Rounds => Begun?.Rounds ?? JigsawDifficultyConfig.Instance.GetRoundDifficulties();

    public override void SetIsRoundShape(bool round, JigsawDifficulty difficulty, bool force)
    {
        if (!force && round == IsRoundShape) return;
        IsRoundShape = round;
        var (chosen, other) = round ? (iconRoundPiece, iconNormalPiece) : (iconNormalPiece, iconRoundPiece);
        Tween.Kill(toggleSlide);
        Tween.Kill(chosen);
        Tween.Kill(other);
        toggleSlide.MoveTo(chosen.Transform.AnchoredPosition, Seconds).Ease(Ease.OutQuart);
        chosen.ColorTo(ThemeUtil.GetControlColor(), Seconds).Ease(Ease.OutQuart);
        other.ColorTo(UIColorHelper.BlackVnt2Alpha30, Seconds).Ease(Ease.OutQuart);
        Offer(round ? Rounds : JigsawDifficultyConfig.Instance.GetNormalDifficulties(), difficulty);
        SetDifficulty(difficulty, true);
    }

    public override void SetIsRotate(bool on)
    {
        roundPieceIcon.Active = on;
        toggle?.ToggleStatus(on);
    }

    public override void AddToggleListener(Action action) => MgrInput.Get(rotateButton).onClick += _ => action();

    protected override JigsawPictureMaskBase? AddExtraPictureMaskPiece(SceneObject parent, BegunGames begun)
    {
        var mask = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(SelectDifficultyTemplates.PieceMaskProgress), parent)?.Get<JigsawPictureMaskPieceProgress>();
        mask?.PrepareRawPicture(begun);
        return mask;
    }

    protected override void OnStart()
    {
        base.OnStart();
        titleText.Text = QelLanguage.GetTextWithId(700016, "Select Difficulty");
        // The page of a picture that is begun has set its own word by now.
        if (!IsReselect) startText.Text = QelLanguage.GetTextWithId(700014, "Start Now");
        tipText.Text = QelLanguage.GetTextWithId(700017, "Rotate Pieces");
        // With one cut there is nothing to choose, and the other switch stands alone.
        roundPieceButton.Active = Rounds.Count > 0 && (!IsRoundShape || JigsawDifficultyConfig.Instance.GetNormalDifficulties().Count > 0);
        if (!roundPieceButton.Active) rotateButton.Transform.SetAnchoredPositionX(0);
        MgrInput.Get(roundPieceButton).onClick = _ => OnEnableCustomShape.Raise();
    }
}
