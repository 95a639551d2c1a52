using System.Globalization;

namespace QuietPieces.Game.Puzzle;

/// <summary>Shows one piece and feels the pointer on it. Pooled: only pieces that can be seen have one.</summary>
public sealed class JigsawPenView : Component, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag, IEndDrag
{
    [Setting] private Label? _index;
    [Setting] private JigsawPenDisplay? _jigsawPenDisplay;
    private JigsawMetaMgr _mgr = null!;
    private JigsawPen? _control;
    private JigsawPenShadow? _shadow;
    private PieceTouchArea? _touchArea;
    private PointerEvent? _data;
    private bool _isDrag;
    private bool _isPointerDown;
    private bool _isDirty;

    /// <summary>Placed for good.</summary>
    public bool IsFinished { get; set; }

    /// <summary>Turns with the piece.</summary>
    public SceneObject DisplayObject => _jigsawPenDisplay!.Owner;

    public JigsawPenDisplay Display => _jigsawPenDisplay!;

    /// <summary>For the template.</summary>
    internal void SetParts(Label index, JigsawPenDisplay display) => (_index, _jigsawPenDisplay) = (index, display);

    public void Init(JigsawMetaMgr mgr)
    {
        _mgr = mgr;
        _touchArea = Owner.Get<PieceTouchArea>();
    }

    public void Bind(JigsawPen control)
    {
        _control = control;
        IsFinished = false;
        int id = control.GetMeta().ID;
        Display.Init(_mgr, id);
        _index!.Text = id.ToString(CultureInfo.InvariantCulture);
        _shadow = _mgr.Panel.ViewPool.RentShadow(control.Container.GetShadowParent(), id);
        if (_touchArea is { } area) area.RaycastTarget = true;
        Display.TouchBlend = 0;
        Owner.SetParent(control.Container.GetViewParent());
        Owner.Active = true;
        Refresh();
    }

    public void UnBind()
    {
        EndTouch();
        // Nobody would tell its light that the piece isn't dimmed any more, or that a ripple has passed, and the whole picture shows it without a view.
        Tween.Kill(Owner);
        (Display.Alpha, Display.ColorBlend) = (1, 0);
        Owner.Active = false;
        if (_shadow is { } shadow) _mgr.Panel.ViewPool.BackShadow(shadow);
        (_shadow, _control, _isDirty) = (null, null, false);
    }

    /// <summary>Has the piece drawn anew at the end of this frame.</summary>
    public void SetDirty()
    {
        if (_isDirty) return;
        _isDirty = true;
        _mgr.Panel.ViewPool.Refresh(this);
    }

    public void ReParent(IJigsawPenContainer container)
    {
        Owner.SetParent(container.GetViewParent());
        _shadow?.Owner.SetParent(container.GetShadowParent());
        Refresh();
    }

    public void MoveToFinished(JigsawPanel panel)
    {
        IsFinished = true;
        Owner.SetParent(panel.FinishedParent);
        _shadow?.Owner.SetParent(panel.FinishedShadowParent);
        Refresh();
    }

    public void SetTouchBlend(float blend) => Display.TouchBlend = blend;

    public void Refresh()
    {
        _isDirty = false;
        if (_control is not { } pen) return;
        float angle = pen.RotateAngle;
        Display.SetLift(pen.FloatStatus == JigsawPen.FloatMode.Bottom ? 1 : pen.FloatScale, pen.PickPen.LocalPos - pen.LocalPos, angle);
        var display = Display.Transform;
        display.SizeDelta = pen.Size;
        display.LocalRotation = angle;
        var size = angle % 180 == 90 ? new(pen.Size.Y, pen.Size.X) : pen.Size;
        if (!IsFinished) size *= _mgr.Panel.ViewPool.TouchSize;
        Transform.SizeDelta = size;
        Transform.AnchoredPosition = pen.ShownPos + size * (Transform.AnchorMin - new Vector2(0.5f));
        Display.Alpha = pen.Alpha;
        if (_touchArea is { } area && MathF.Abs(pen.Alpha) < 0.00001f) area.RaycastTarget = false;
        float lift = pen.FloatProgress;
        _shadow?.Place(pen.ShownPos, pen.Size, angle, new Vector2(15 * lift, -(22 * lift + 3)) * pen.Container.BoardUnit, pen.Alpha);
    }

    /// <summary>Whether the piece itself lies under a screen point, not only its rectangle.</summary>
    public bool IsUnderOutline(Vector2 screen)
    {
        if (_control is not { } pen || !Screen.ToLocal(Display.Transform, screen, out var local)) return false;
        var place = local / pen.Size + new Vector2(0.5f);
        return _mgr.Resource.Sheet?.Covers(Display.OriginalIndex, place) ?? IsInside(place, pen);
    }

    /// <summary>A light that swells and fades.</summary>
    public void ShowColorBlend(float delay, float rise, float fall, float peak) => new Sequence()
        .Interval(delay)
        .Append(Tween.To(() => Display.ColorBlend, v => Display.ColorBlend = v, peak, rise).Ease(Ease.Linear))
        .Append(Tween.To(() => Display.ColorBlend, v => Display.ColorBlend = v, 0, fall).Ease(Ease.Linear))
        .BindTo(Owner);

    public void ShowColorBlendAnim(int depth, float scale)
    {
        switch (depth)
        {
            case 0:
                ShowColorBlend(0, 0.25f, 0.233f, 0.35f * scale);
                break;
            case 1:
                ShowColorBlend(0.133f, 0.233f, 0.485f, 0.2f * scale);
                break;
            case 2:
                ShowColorBlend(0.25f, 0.267f, 0.459f, 0.08f * scale);
                break;
        }
    }

    public void OnPointerDown(PointerEvent e)
    {
        (_data, _isPointerDown) = (e, true);
        _control?.OnPointerDown(e);
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (!_isPointerDown) return;
        (_data, _isPointerDown) = (e, false);
        _control?.OnPointerUp(e);
    }

    public void OnPointerClick(PointerEvent e) => _control?.OnPointerClick(e);

    public void OnBeginDrag(PointerEvent e)
    {
        (_data, _isDrag) = (e, true);
        _control?.OnBeginDrag(e);
    }

    public void OnDrag(PointerEvent e)
    {
        if (!_isDrag) return;
        _data = e;
        _control?.OnDrag(e);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (!_isDrag) return;
        (_data, _isDrag) = (e, false);
        _control?.OnEndDrag(e);
    }

    protected override void OnAppFocus(bool focused)
    {
        if (!focused) EndTouch();
    }

    private static bool IsInside(Vector2 place, JigsawPen pen)
    {
        var half = pen.GetMeta().ColliderSize / pen.GetMeta().PanelSize / 2;
        place = Vector2.Abs(place - new Vector2(0.5f));
        return place.X <= half.X && place.Y <= half.Y;
    }

    /// <summary>No drag stays open.</summary>
    private void EndTouch()
    {
        if (_data is not { } last) return;
        OnEndDrag(last);
        OnPointerUp(last);
        _data = null;
    }
}
