/*
 * Borrows the picture of a repaired thing from its parent, shows it large under a title, and gives
 * it back on a tap. Show stores the picture and the callback, and SetUp moves the picture over and
 * starts the entrance; when that ends, Invite lets the hint pulse and opens the popup for taps.
 * OnTap then fades the rest, returns the picture, runs the callback and hides the popup. _sequence
 * holds the tween started last, and _canTap keeps taps out before Invite and after the first one.
 */
namespace QuietPieces.Story;

/// <summary>"New Items": presents a repaired thing, and builds it in when the player has seen enough.</summary>
public sealed partial class RepaireBuildShowPopup : PopupBase
{
    private const float Appears = 0.167f;
    private const float LargeScale = 1.11f;

    [Setting] public Label txt_Title = null!;
    [Setting] public RectTransform rect_Container = null!;
    [Setting] public Image img_di = null!;
    [Setting] public SceneObject btn_Back = null!;
    [Setting] public Label txt_Continue = null!;
    [Setting] public Particles[] showParticleSystems = [];
    private RawImage _image = null!;
    private SceneObject _imageParent = null!;
    private Action? _tapCallback;
    private Tween? _sequence;
    private bool _canTap;

    protected override bool IsOverrideCover => true;

    /// <summary>
    /// Needs the RawImage at param[0] and the Action at param[1]; a null or shorter array throws.
    /// Both are stored before SetUp, which uses the picture.
    /// </summary>
    public override void Show(object[]? param, Action<object[]?>? closeCallback, Action<object[]?>? showCallback = null)
    {
        (_image, _tapCallback) = ((RawImage)param![0], (Action)param[1]);
        SetUp();
        base.Show(param, closeCallback, showCallback);
    }

    /// <summary>Also what Escape does.</summary>
    public void OnTap()
    {
        if (!_canTap) return;
        _canTap = false;
        // The hint's pulse loops without end and would go on writing the alpha that is cleared
        // next.
        _sequence?.Kill();
        txt_Continue.SetAlpha(0);
        foreach (var particles in showParticleSystems) particles.Owner.Active = false;
        _sequence = new Sequence().Insert(0, txt_Title.FadeTo(0, 0.117f).Ease(Ease.Linear))
            .Insert(0, img_di.FadeTo(0.01f, 0.117f).Ease(Ease.Linear)).CallAt(0.1f, () =>
        {
            _image.Owner.SetParent(_imageParent, keepPlace: true);
            _image.Owner.SiblingIndex = 0;
            _tapCallback?.Invoke();
        }).OnComplete(static () => MainStoryPopups.Hide<RepaireBuildShowPopup>()).BindTo(Owner);
    }

    protected override void PlayEnterAnimation() { }

    private void SetUp()
    {
        _canTap = false;
        // Read before the move, since OnTap needs this parent to put the picture back.
        _imageParent = _image.Owner.Parent!;
        _image.Owner.SetParent(rect_Container.Owner);
        _image.Transform.LocalPosition = RepairAnim.Centred(_image, LargeScale);
        foreach (var part in (ReadOnlySpan<Graphic>)[_image, txt_Title, img_di, txt_Continue]) part.SetAlpha(0);
        // A picture 400 high puts the title at 200 + 199 = 399.
        txt_Title.SetLocalPositionY(_image.Transform.Rect.Height / 2 + 199);
        txt_Title.Text = MainStoryRepository.CoreProvider.GetTextWithId(991072, "New Items");
        MgrInput.Get(btn_Back).onClick = _ => OnTap();
        (txt_Title.Transform.LocalScale, _image.Transform.LocalScale) = (new Vector2(0.77f), new Vector2(0.56f));
        // The picture's growth is the longest part, so Invite comes after 0.167 + 0.433 = 0.6
        // seconds.
        _sequence = new Sequence()
            .Insert(Appears, txt_Title.FadeTo(1, 0.133f).Ease(Ease.Linear))
            .Insert(Appears, txt_Title.Transform.ScaleTo(1, 0.283f).Ease(Ease.OutQuart))
            .Insert(Appears, _image.Transform.ScaleTo(LargeScale, 0.433f).Ease(Ease.OutBack))
            .Insert(Appears, _image.FadeTo(1, 0.133f).Ease(Ease.Linear))
            .Insert(Appears, img_di.FadeTo(0.85f, 0.133f).Ease(Ease.Linear)).CallAt(Appears, () =>
            {
                foreach (var particles in showParticleSystems)
                {
                    particles.Owner.Active = true;
                    particles.Play();
                }
            }).OnComplete(Invite).BindTo(Owner);
    }

    private void Invite()
    {
        txt_Continue.SetAlpha(0.15f);
        _sequence = txt_Continue.FadeTo(0.7f, 1).Loops(-1, Loop.PingPong).BindTo(Owner);
        _canTap = true;
    }
}
