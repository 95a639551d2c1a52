/*
 * Keeps an on/off state and shows it by the track's colour, the knob's place and paired parts for
 * on and off. Switching only leaves a request in isSwitch; OnFrame takes it up and lets
 * ToggleStatus flip the state, tell the listeners and start the tweens. StopDoTweenSwitching flips
 * and tells at once but moves nothing. OnAwake has to measure the knob's two places before
 * OnFirstFrame or a switch uses them.
 */
namespace QuietPieces.Base.Ui;

/// <summary>A switch: a knob on a coloured track.</summary>
public sealed class ToggleController : Component
{
    private const float Seconds = 0.2f;

    [Setting] public bool isOn = true;
    [Setting] public bool isEnable = true;
    [Setting] public Color onColorBg = ThemeUtil.GetControlColor();
    [Setting] public Color offColorBg = Color.Parse("#DDD5C6");
    [Setting] public Color NoEnableBg = Tokens.Line;
    [Setting] public Image toggleBgImage = null!;
    [Setting] public RectTransform toggle = null!;
    [Setting] public SceneObject handle = null!;
    [Setting] public SceneObject? onHandle;
    [Setting] public SceneObject? offHandle;
    [Setting] public SceneObject? onIcon;
    [Setting] public SceneObject? offIcon;
    [Setting] public float handleOffset;
    private RectTransform handleTransform = null!;
    private float onPosX;
    private float offPosX;
    private bool isSwitch;

    /// <summary>Hears the new state before the knob moves.</summary>
    public event Action<bool>? onValueChanged;

    /// <summary>Track, knob and its parts, as the settings show them.</summary>
    public static SceneObject Build(SceneObject o, float width = 132, float height = 72)
    {
        o.Size(width, height).Fill(Tokens.Teal, height / 2);
        // At the default height of 72 the margin is 8 and the knob 56, so the gap is the same
        // above, below and at the ends.
        float margin = height / 9, knob = height - 2 * margin;
        var handle = o.Child("handle").Size(knob, knob);
        SceneObject Knob(string name)
        {
            var look = handle.Child(name).Stretch().Fill(Color.White, knob / 2).With<SoftShadow>(s => s.Layer(new Vector2(0, -3), 8, Color.Black.WithAlpha(0.2f)));
            look.Get<Image>()!.RaycastTarget = false;
            return look;
        }

        return o.With<ToggleController>(t => (t.toggleBgImage, t.toggle, t.handle, t.onHandle, t.offHandle, t.handleOffset) =
            (o.Get<Image>()!, o.Transform, handle, Knob("onHandle"), Knob("offHandle"), margin));
    }

    /// <summary>Asks for the other state; it comes with the next frame.</summary>
    public void Switching() => isSwitch |= isEnable;

    /// <summary>Changes the state without showing it.</summary>
    public void StopDoTweenSwitching()
    {
        isSwitch = false;
        isOn = !isOn;
        onValueChanged?.Invoke(isOn);
    }

    public void ThemeChange()
    {
        // Replaces whatever the setting held, since OnFirstFrame comes through here too. The track
        // isn't repainted by this.
        onColorBg = ThemeUtil.GetControlColor();
        if (onHandle?.Find("Image")?.Get<Image>() is { } mark) mark.Color = onColorBg;
    }

    protected override void OnAwake()
    {
        handleTransform = handle.Transform;
        // Counted from the middle of the track: a width of 132, a knob of 56 and an offset of 8
        // give 66 - 28 - 8 = 30, and -30 for off.
        onPosX = toggle.Rect.Width / 2 - handleTransform.Rect.Width / 2 - handleOffset;
        offPosX = -onPosX;
    }

    protected override void OnFirstFrame()
    {
        ThemeChange();
        toggleBgImage.Color = isOn ? onColorBg : offColorBg;
        handleTransform.LocalPosition = new Vector2(isOn ? onPosX : offPosX, 0);
        ShowState(isOn);
    }

    protected override void OnFrame()
    {
        if (!isEnable)
        {
            toggleBgImage.Color = NoEnableBg;
            onIcon?.Hide();
            offIcon?.Show();
        }
        else if (isSwitch)
        {
            ToggleStatus();
        }
    }

    private void ToggleStatus()
    {
        // Cleared before the listeners run, so that one which calls Switching gets its flip in a
        // later frame instead of losing it.
        isSwitch = false;
        isOn = !isOn;
        onValueChanged?.Invoke(isOn);
        // After a quick second switch the last tweens may still run and would pull against the new
        // ones.
        Tween.Kill(toggleBgImage);
        Tween.Kill(handleTransform);
        toggleBgImage.ColorTo(isOn ? onColorBg : offColorBg, Seconds);
        handleTransform.LocalMoveXTo(isOn ? onPosX : offPosX, Seconds);
        ShowState(isOn);
    }

    private void ShowState(bool on)
    {
        if (onHandle is not null) onHandle.Active = on;
        if (offHandle is not null) offHandle.Active = !on;
        if (onIcon is not null) onIcon.Active = on;
        if (offIcon is not null) offIcon.Active = !on;
    }
}
