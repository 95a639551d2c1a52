namespace QuietPieces.Game.Props;

/// <summary>
/// The stage of a gift: a box, what is in it, and two buttons. Its motions are blocks, of which each kind of gift makes its own show.
/// </summary>
public abstract partial class GiftAlterView : Component
{
    [Setting] public SceneObject claim = null!;
    [Setting] public SceneObject cancel = null!;
    [Setting] public Label titleText = null!;
    [Setting] public Label desText = null!;
    [Setting] public Label confirmText = null!;
    [Setting] public Label cancelText = null!;
    [Setting] public CanvasGroup textGroup = null!;

    /// <summary>The lid belongs to the box, and moves with it.</summary>
    [Setting] public Image boxTop = null!;
    [Setting] public Image boxBottom = null!;
    [Setting] public CanvasGroup boxGroup = null!;

    /// <summary>The veil over the page.</summary>
    [Setting] public Image rootImage = null!;
    [Setting] public CanvasGroup propGroup = null!;

    /// <summary>What is in the box.</summary>
    [Setting] public RectTransform propTrans = null!;

    /// <summary>Light behind it.</summary>
    [Setting] public Image? propBg;
    [Setting] public CanvasGroup claimGroup = null!;
    [Setting] public Particles particle = null!;

    /// <summary>Runs over the button now and then.</summary>
    [Setting] public RectTransform highLight = null!;
    private Action _onStart = null!;
    private Vector2 _titlePos;
    private Vector2 _boxTopPos;
    private Vector2 _boxBottomPos;
    private Vector2 _propPos;

    public SceneObject BtnConfirm => claim;

    public SceneObject BtnCancel => cancel;

    protected GiftAlterControl Control { get; private set; } = null!;

    public void Init(GiftAlterControl control, Action onViewStart) => (Control, _onStart) = (control, onViewStart);

    public void OnHide()
    {
        particle.Clear();
        particle.Stop();
        _loopTween?.Kill();
        _propBgLoop?.Kill();
    }

    /// <summary>A click counts only on what is seen. Before that it was meant for the page below.</summary>
    public void EnableButtons(bool enable)
    {
        foreach (var button in new[] { claim, cancel }) button.Part<CanvasGroup>().TakesTouches = enable;
    }

    /// <summary>The way in.</summary>
    public abstract void Show();

    /// <summary>The player has earned it: it goes where it belongs, then the page closes.</summary>
    public abstract void ShowGiftAnim(Action callback);

    protected override void OnFirstFrame()
    {
        (_boxTopPos, _boxBottomPos) = (boxTop.Transform.AnchoredPosition, boxBottom.Transform.AnchoredPosition);
        (_propPos, _titlePos) = (propTrans.AnchoredPosition, textGroup.Transform.AnchoredPosition);
        EnableButtons(false);
        SetTexts();
        GiftCard.HangSign(confirmText);
        _onStart();
    }

    /// <summary>Before anything is seen.</summary>
    protected abstract void SetTexts();
}
