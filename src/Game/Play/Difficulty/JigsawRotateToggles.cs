namespace QuietPieces.Game.Play;

/// <summary>A switch that only shows what it is told.</summary>
public sealed class JigsawBoxRotateToggle : Component
{
    private const float Seconds = 0.2f;
    [Setting] public RectTransform handleTransform = null!;
    [Setting] public Image toggleBgImage = null!;
    [Setting] public Color onColorBg = Tokens.Teal;
    [Setting] public Color offColorBg = Color.Parse("#DDD5C6");
    [Setting] public float onPosX = 23;
    [Setting] public float offPosX = -23;

    public void ToggleStatus(bool on) => DoTweenAnime(on);

    public void DoTweenAnime(bool on)
    {
        Tween.Kill(toggleBgImage);
        Tween.Kill(handleTransform);
        toggleBgImage.ColorTo(on ? onColorBg : offColorBg, Seconds);
        handleTransform.MoveXTo(on ? onPosX : offPosX, Seconds);
    }
}

/// <summary>A switch whose knob rolls from one end to the other and draws the colour behind it.</summary>
public sealed class JigsawRotateToggle : Component
{
    private const float RotateStart = 0, RotateEnd = -90, TweenTime = 0.25f;
    [Setting] public RectTransform buttonTrans = null!, iconTrans = null!, maskTrans = null!, bgTrans = null!;
    [Setting] public Image iconImage = null!, progressImage = null!;
    [Setting] public Color colorGray = Tokens.Soft;
    [Setting] public SceneObject button = null!;
    [Setting] public float positionStart, positionEnd;
    private Color _activeColor;
    private bool _isOpen;
    private Tween? _tween;
    private float _progress;
    private float _maxToggleBgSize;

    public void Set(bool open, bool animate, bool force)
    {
        if (!force && open == _isOpen) return;
        _isOpen = open;
        _tween?.Kill();
        iconImage.Color = open ? _activeColor : colorGray;
        float end = open ? 1 : 0;
        if (animate) _tween = Tween.To(() => _progress, Show, end, TweenTime).Ease(Ease.Linear).BindTo(this).OnComplete(() => _tween = null);
        else Show(end);
    }

    protected override void OnAwake()
    {
        _activeColor = progressImage.Color = ThemeUtil.GetControlColor();
        _maxToggleBgSize = bgTrans.Rect.Width;
        Set(_isOpen, animate: false, force: true);
    }

    /// <summary>From 0, which is off, to 1.</summary>
    private void Show(float progress)
    {
        _progress = progress;
        float p = Math.Clamp(progress, 0, 1), soft = 3 * p * p - 2 * p * p * p;
        buttonTrans.SetAnchoredPositionX(positionStart + soft * (positionEnd - positionStart));
        iconTrans.LocalRotation = RotateStart + soft * (RotateEnd - RotateStart);
        // A shorter one would lose its round end.
        maskTrans.SetSizeDeltaX(p == 0 ? 0 : MathF.Max(maskTrans.Rect.Height, _maxToggleBgSize * p));
    }
}
