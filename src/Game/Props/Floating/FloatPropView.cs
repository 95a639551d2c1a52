namespace QuietPieces.Game.Props;

/// <summary>The bulb that floats in: it comes, its ring empties, it goes. A click takes it.</summary>
public sealed class FloatPropView : Component
{
    private const string Appear = "Appear", Disappear = "Disappear";
    private const float LeavesBefore = 0.35f, AfterBurst = 0.65f, BesideTools = 190;

    /// <summary>Of the phone, whose uppermost row is full of tools.</summary>
    private const float SecondRow = 140;

    /// <summary>What it takes of a wide window's left column, below the way back. No piece may lie there.</summary>
    public const float Room = 205;
    [Setting] public Image ring = null!;
    [Setting] public Label countText = null!;
    [Setting] public ClipPlayer player = null!;
    [Setting] public SceneObject clickArea = null!;
    private readonly Dictionary<string, Particles> _effects = [];
    private VibrationObject? _appearVibrationObject;
    private AudioClip? _appearAudioClip;
    private Color _countDownOriginalColor;
    private float _disappearTime;
    private Action? _disappeared;
    private Tween? _countDown;
    private Routine? _grace;

    /// <summary>On the canvas, from its left or its right edge.</summary>
    private Vector2 _place;

    /// <summary>The show: motions, three effects, vibration and sound.</summary>
    public void InitFloatPropView(FloatPropShowModel model, MotionReturnModel show)
    {
        (_disappearTime, _countDownOriginalColor) = (model.DisappearTime, ring.Color);
        countText.Text = $"+{model.AcquireTools}";
        if (XMasterGroupConfig.IntArrayValue("zun_float_tool_position") is [var x, var y]) Transform.AnchoredPosition = new Vector2(x, -y);
        if (!_Global.IsPad) Transform.AnchoredPosition -= new Vector2(0, SecondRow);
        if (model.Pos is 3 or 4) Transform.AnchoredPosition -= new Vector2(0, 106);
        if (model.Pos is 2 or 4) MoveToOtherSide();
        _place = Transform.AnchoredPosition;
        Transform.LocalScale = new Vector2(XMasterGroupConfig.FloatValue("zun_float_tool_size", 1));
        clickArea.Transform.LocalScale = new Vector2(XMasterGroupConfig.FloatValue("zun_float_tool_clickable_area", 1) * model.ClickScale / 100);
        if (HintFlight.Part<AnimationObject>(show, 0) is { clips: [var comes, var goes] })
        {
            player.Add(comes, Appear);
            player.Add(goes, Disappear);
        }

        if (UserInfoManager.IsShowParticleSwitchOn())
        {
            AddEffect(Appear, show, 1);
            AddEffect("Constant", show, 2);
            AddEffect(Disappear, show, 3);
        }

        (_appearVibrationObject, _appearAudioClip) = (HintFlight.Part<VibrationObject>(show, 4), HintFlight.Part<AudioClip>(show, 5));
        player.On("AppearAnimationFinished", CountDown);
        player.On("DisappearParticleInvoke", () => PlayEffect(Disappear));
        player.On("DisappearAnimationFinished", () => Later.After(AfterBurst, End, Owner));
    }

    public void ShowFloatProp(Action clicked, Action disappeared)
    {
        _disappeared = disappeared;
        FitWindow();
        Owner.Active = true;
        // A click on its way belongs to what lies below.
        clickArea.Active = false;
        MgrInput.Get(clickArea).onClick = _ =>
        {
            Reset();
            clicked();
        };
        PlayEffect(Appear);
        if (_appearVibrationObject is not null) VibrationPlayer.Single().PlayVibration(_appearVibrationObject);
        AudioManager.Instance.PlaySound(_appearAudioClip);
        if (player.Play(Appear) is null) CountDown();
    }

    public void Reset()
    {
        _countDown?.Kill();
        _grace?.Stop();
        player.Stop();
        (ring.FillAmount, ring.Color, Owner.Active) = (1, _countDownOriginalColor, false);
    }

    protected override void OnEnable() => Screen.WindowChanged += FitWindow;

    protected override void OnDisable() => Screen.WindowChanged -= FitWindow;

    /// <summary>In the row of the way back. In a wide window that is a column at the left; at the right the hint stands beside the tools.</summary>
    private void FitWindow()
    {
        bool isLeft = Transform.AnchorMin.X == 0;
        Transform.AnchoredPosition = !WideTable.IsOn ? _place
            : isLeft ? new(Screen.Window.X - _place.Y, -_place.X)
            : _place + new Vector2(Screen.Window.Right - Screen.Width - BesideTools, 0);
    }

    private void CountDown()
    {
        clickArea.Active = true;
        PlayEffect("Constant");
        float time = _disappearTime;
        float[]? rate = QelXMaster.GameConfigFloatArrayValue("zun_float_disappear_rate_curve", [1, 1, 1, 1]);
        _countDown = new Sequence().Append(ring.FillTo(0, time).Ease(rate is [var a, var b, var c, var d] ? Ease.Bezier(a, b, c, d) : Ease.Linear))
            .Insert(0, ring.ColorTo(Tokens.Gold, time / 2)).Insert(time / 2, ring.ColorTo(Tokens.Coral, time / 4))
            .CallAt(MathF.Max(0, time - LeavesBefore), Leave).BindTo(this);
    }

    /// <summary>A hand on its way to it still gets it.</summary>
    private void Leave()
    {
        float grace = XMasterGroupConfig.FloatValue("zun_float_tool_clickable_area_postpone");
        _grace = Later.After(grace, () => MgrInput.Get(clickArea).onClick = null, Owner);
        if (_effects.TryGetValue("Constant", out var constant)) constant.Stop();
        if (player.Play(Disappear) is null) End();
    }

    private void End()
    {
        Reset();
        _disappeared?.Invoke();
    }

    private void MoveToOtherSide()
    {
        var place = Transform.AnchoredPosition;
        (Transform.AnchorMin, Transform.AnchorMax) = (Vector2.One, Vector2.One);
        Transform.AnchoredPosition = place with { X = -place.X };
    }

    private void AddEffect(string name, MotionReturnModel show, int slot)
    {
        if (CanvasController.InstantiateGameObject(HintFlight.Part<SceneObject>(show, slot), Owner)?.Get<Particles>() is { } effect) _effects[name] = effect;
    }

    private void PlayEffect(string name)
    {
        if (_effects.TryGetValue(name, out var effect)) effect.Play();
    }
}
