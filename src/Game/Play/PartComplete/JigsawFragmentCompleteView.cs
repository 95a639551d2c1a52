using System.Globalization;

namespace QuietPieces.Game.Play;

/// <summary>The card that says that a part is complete. It turns once about itself as it comes, stands a little askew, and leaves towards the player.</summary>
public sealed partial class JigsawFragmentCompleteView : Component
{
    private const float Askew = -4;
    private const byte Open = 26;

    /// <summary>Larger, its words would leave the screen.</summary>
    private const float Largest = 1.42f;
    [Setting] public Label title = null!;
    [Setting] public Label description = null!;
    [Setting] public Label txt_PieCount = null!;
    [Setting] public ClipPlayer pieceAni = null!;
    [Setting] public Label skip = null!;
    [Setting] public JigsawPiecesImage display = null!;
    [Setting] public CanvasGroup panelRoot = null!;
    [Setting] public Image backBg = null!;
    [Setting] public RectTransform panelRect = null!;
    [Setting] public CanvasGroup panelGroup = null!;
    [Setting] public RectTransform spin = null!;
    [Setting] public Particles part1 = null!;
    [Setting] public Particles part2 = null!;
    [Setting] public Particles part3 = null!;
    [Setting] public Particles part4 = null!;
    private readonly List<Tween> _seqList = [];
    private JigsawDifficultyFragment _fragment = null!;
    private Action? _onStart;

    /// <summary>The board's scale in this window: the card is as large as the board below it.</summary>
    private float _scale = 1;

    public Action? OnSkip { get; set; }

    public void Init(JigsawDifficultyFragment fragment, JigsawMetaMgr mgr, Action onStart)
    {
        (_fragment, _onStart) = (fragment, onStart);
        title.Text = QelLanguage.GetTextWithId(700021, "Well Done!");
        description.Text = fragment.IsLast() ? QelLanguage.GetTextWithId(700023, "Jigsaw Complete") : QelLanguage.Format(700022, "<color=#FFC03D>Part {0}</color> complete", fragment.Index + 1);
        txt_PieCount.Text = "";
        skip.Text = QelLanguage.GetTextWithId(104012, "Skip");
        pieceAni.Owner.Active = skip.Owner.Active = false;
        display.Show(mgr.PictureInfo, mgr.GetDisplayTexture(),
            ((JigsawDifficultyInfo)fragment.Difficulty).GetAllFragment().SelectMany(part => part.GetMetaIDs().Select(id => (id, part.Index <= fragment.Index ? byte.MaxValue : Open))));
    }

    /// <summary>The burst of light for this part: the later the part, the more of it.</summary>
    public Particles GetParticle()
    {
        int count = _fragment.FragmentCount(), index = _fragment.Index;
        return index + 1 == count ? part4 : index == 0 ? part1 : index < count / 2 ? part2 : part3;
    }

    public void ShowFadeInAnim(Action completed)
    {
        _scale = JigsawConfig.BoardScale;
        skip.Transform.AnchoredPosition *= _scale;
        backBg.Color = backBg.Color.WithAlpha(0);
        (panelRoot.Alpha, panelGroup.Alpha, panelRect.LocalScale) = (1, 1, Vector2.Zero);
        Keep(new Sequence()
            .Append(backBg.FadeTo(0.7f, 0.33f))
            .Append(panelRect.ScaleTo(MathF.Min(1.2f * _scale, Largest), 0.55f).Ease(Ease.OutCubic))
            .Join(Tween.To(static () => 0, Spin, 1, 0.55f))
            .Call(() =>
            {
                JigsawFragmentCompleteAlert.EAnimEvent1.Raise();
                GetParticle().Play();
            })
            .Append(panelRect.ScaleTo(_scale, 0.21f).Ease(Ease.InOutCubic))
            .OnComplete(completed));
    }

    /// <summary>What the player earned.</summary>
    public void ShowPieceAni(int count)
    {
        pieceAni.Owner.Active = true;
        txt_PieCount.Text = "+" + count.ToString(CultureInfo.InvariantCulture);
        pieceAni.Play("PartGetJigsaw");
    }

    public void ShowSkipAni()
    {
        MgrInput.Get(skip.Owner).onClick = MgrInput.Get(Owner).onClick = _ => OnClickSkip();
        skip.Owner.Active = true;
        skip.Color = skip.Color.WithAlpha(0);
        Keep(new Sequence().Append(skip.FadeTo(0.7f, 1).Ease(Ease.InOutSine)).OnComplete(() =>
            Keep(skip.FadeTo(0.15f, 1).Ease(Ease.InOutSine).Delay(1).Loops(-1, Loop.PingPong))));
    }

    public void ShowFadeOutAnim(Action gone, Action end)
    {
        skip.Owner.Active = false;
        new Sequence()
            .Append(panelRect.JumpTo(new Vector2(-68, -108), -100, 1, 0.71f))
            .Insert(0, panelRect.ScaleTo(0.85f * _scale, 0.28f))
            .Insert(0.28f, panelRect.ScaleTo(3 * _scale, 0.43f))
            .Insert(0.28f, panelRect.RotateTo(7, 0.38f))
            .Insert(0.28f, panelGroup.FadeTo(0, 0.43f))
            .CallAt(0.71f, () =>
            {
                // The next part lies there, and takes the first grab.
                panelRoot.TakesTouches = false;
                gone();
            })
            .Insert(0.92f, panelRoot.FadeTo(0, 0.23f))
            .OnComplete(() =>
            {
                JigsawFragmentCompleteAlert.EAnimEvent2.Raise();
                end();
            })
            .BindTo(Owner);
    }

    protected override void OnFirstFrame() => _onStart?.Invoke();

    private void OnClickSkip()
    {
        if (OnSkip is not { } skipped) return;
        OnSkip = null;
        skip.Owner.Active = false;
        foreach (var running in _seqList) running.Kill();
        skipped();
        GetParticle().Clear();
    }

    private void Keep(Tween tween) => _seqList.Add(tween.BindTo(Owner));

    /// <summary>Seen from the front, a turn about the upright axis is a change of width. The back isn't seen, where words would be mirrored.</summary>
    private void Spin(float progress)
    {
        float s = progress * progress * (3 - 2 * progress);
        (spin.LocalScale, spin.LocalRotation) = (new Vector2(MathF.Abs(MathF.Cos(s * MathF.Tau)), 1), s * Askew);
    }
}
