/*
 * Slides groups of controls between their place on the canvas and a place outside it.
 * IconAniConfig records each control's shown position once, and SceneViewUIAni works out the
 * hidden one from it by direction and extra offset. Every slide goes into one shared sequence,
 * which is killed and made anew at each change. Init has to run before any slide, since all
 * targets are measured from StartPos. When the window changes, controls that have left at the top
 * are placed again for the new size.
 */
namespace QuietPieces.Story;

/// <summary>Where a control of the scene goes when it leaves.</summary>
public enum IconAniType
{
    ToLeft = 0,
    ToRight = 1,
    ToTop = 2,
    ToBottom = 3,
}

public enum IconGroup
{
    BackBtn = 0,
    TopSlider = 1,
    Star = 2,
}

/// <summary>A control that slides, and how.</summary>
public sealed class IconAniInfo : Component
{
    /// <summary>
    /// Added to the offset of the group's direction while hidden. ToBottom has no offset of its
    /// own, so there this is the whole way.
    /// </summary>
    [Setting] public Vector2 exOffset;
    [Setting] public Func<float, float> aniShowCurve = Ease.Linear;
    [Setting] public Func<float, float> aniHideCurve = Ease.Linear;

    public RectTransform iconRect => Transform;

    /// <summary>Its place while it can be seen.</summary>
    public Vector2 StartPos { get; set; }
}

/// <summary>Controls that come and go together.</summary>
public sealed class IconAniGroup : Component
{
    [Setting] public IconAniType aniType;
    [Setting] public IconGroup iconGroup;
    /// <summary>
    /// Seconds before the group starts when all groups slide together. Slides of chosen groups
    /// start at once.
    /// </summary>
    [Setting] public float delayTime;
    [Setting] public IconAniInfo[] aniObjects = [];
}

/// <summary>All controls of a scene that slide.</summary>
public sealed class IconAniConfig : Component
{
    [Setting] public IconAniGroup[] groups = [];
    private bool _inited;

    /// <summary>
    /// Where the controls stand the first time is where they are shown from then on. Who asks again may ask while they are hidden.
    /// </summary>
    public void Init()
    {
        if (_inited) return;
        _inited = true;
        foreach (var group in groups)
        {
            foreach (var info in group.aniObjects) info.StartPos = info.iconRect.AnchoredPosition;
        }

        // Reorders the settings array itself. Groups with the same delay may change places, as
        // Array.Sort isn't stable.
        Array.Sort(groups, static (a, b) => a.delayTime.CompareTo(b.delayTime));
    }
}

/// <summary>Slides the controls over a scene out and in again. A new change takes over where the last one stands.</summary>
public sealed class SceneViewUIAni : Component
{
    private const float SlideSeconds = 0.2f;
    private static readonly Vector2 TOTOPOFFSET = new(0, 200);
    private static readonly Vector2 TOLEFTOFFSET = new(-200, 0);
    private static readonly Vector2 TORIGHTOFFSET = new(200, 0);

    [Setting] public IconAniConfig iconAniConfig = null!;
    private Sequence? _iconAniSeq;
    private bool _isShowIconAni;

    public void InitAndHide()
    {
        iconAniConfig.Init();
        ResetIcon(isStartPos: false);
    }

    public void InitAndShow()
    {
        // Puts the controls outside first, so that they have a way to slide in.
        InitAndHide();
        DisPlayAllIcon(true);
    }

    public void DisPlayAllIcon(bool isShowAni) => SlideAll(isShow: true, isShowAni);

    /// <summary>
    /// Without animation a slide takes no time, but it still waits for its group's delayTime.
    /// </summary>
    public void DisAppearAllIcon(bool isShowAni) => SlideAll(isShow: false, isShowAni);

    /// <summary>
    /// Despite its name, hideGroup lists the groups to show. The others get no slide, and stay
    /// where the killed sequence left them.
    /// </summary>
    public void ShowViewIcon(params ReadOnlySpan<IconGroup> hideGroup) => Slide(isShow: true, hideGroup);

    public void HideViewIcon(params ReadOnlySpan<IconGroup> hideGroup) => Slide(isShow: false, hideGroup);

    public void SetViewIconActive(bool isActive, params ReadOnlySpan<IconGroup> hideGroup)
    {
        foreach (var group in iconAniConfig.groups)
        {
            if (!hideGroup.Contains(group.iconGroup)) continue;
            // Switches the objects on or off and leaves their positions alone, so a control that
            // has slid out is still outside when it becomes active.
            foreach (var info in group.aniObjects) info.Owner.Active = isActive;
        }
    }

    public void ResetIcon(bool isStartPos)
    {
        foreach (var group in iconAniConfig.groups)
        {
            foreach (var info in group.aniObjects) info.iconRect.AnchoredPosition = GetIconEndPos(info, group.aniType, isStartPos);
        }
    }

    protected override void OnEnable()
    {
        Screen.WindowChanged += StayOut;
        // The window may have changed while this was disabled and not listening.
        StayOut();
    }

    protected override void OnDisable() => Screen.WindowChanged -= StayOut;

    protected override void OnDestroy() => _iconAniSeq?.Kill();

    /// <summary>A taller window would show again what has left.</summary>
    private void StayOut()
    {
        foreach (var group in iconAniConfig.groups)
        {
            foreach (var info in group.aniObjects)
            {
                // Only height counts: with StartPos.Y at -50, a control at 150 or higher is out.
                // One that is still on its way at 100 is left to its slide.
                bool isOut = info.iconRect.AnchoredPosition.Y - info.StartPos.Y >= TOTOPOFFSET.Y;
                if (isOut) info.iconRect.AnchoredPosition = GetIconEndPos(info, group.aniType, isShow: false);
            }
        }
    }

    private void SlideAll(bool isShow, bool isShowAni)
    {
        ResetSeq();
        // AddAni reads this for the length of each slide, so it must be set before the loop.
        _isShowIconAni = isShowAni;
        foreach (var group in iconAniConfig.groups) AddAni(group, isShow, isZeroTime: false);
    }

    private void Slide(bool isShow, ReadOnlySpan<IconGroup> hideGroup)
    {
        ResetSeq();
        _isShowIconAni = true;
        foreach (var group in iconAniConfig.groups)
        {
            if (hideGroup.Contains(group.iconGroup)) AddAni(group, isShow, isZeroTime: true);
        }
    }

    private void ResetSeq()
    {
        // Two sequences would otherwise move the same controls. AddAni relies on the new one being
        // there.
        _iconAniSeq?.Kill();
        _iconAniSeq = new Sequence();
    }

    private void AddAni(IconAniGroup group, bool isShow, bool isZeroTime)
    {
        foreach (var info in group.aniObjects)
        {
            var slide = info.iconRect.MoveTo(GetIconEndPos(info, group.aniType, isShow), _isShowIconAni ? SlideSeconds : 0)
                .Ease(isShow ? info.aniShowCurve : info.aniHideCurve);
            _iconAniSeq!.Insert(isZeroTime ? 0 : group.delayTime, slide);
        }
    }

    /// <summary>
    /// A control shown at (30, -40) in a ToLeft group with exOffset (-20, 0) hides at (-190, -40).
    /// </summary>
    private static Vector2 GetIconEndPos(IconAniInfo aniInfo, IconAniType aniType, bool isShow) =>
        isShow ? aniInfo.StartPos : aniInfo.StartPos + BaseAniTypeGetOffset(aniType) + aniInfo.exOffset;

    private static Vector2 BaseAniTypeGetOffset(IconAniType type) => type switch
    {
        IconAniType.ToLeft => TOLEFTOFFSET,
        IconAniType.ToRight => TORIGHTOFFSET,
        // A very tall window goes on above the canvas.
        IconAniType.ToTop => TOTOPOFFSET + new Vector2(0, _Global.SafeTop - Screen.Window.Y),
        _ => Vector2.Zero,
    };
}
