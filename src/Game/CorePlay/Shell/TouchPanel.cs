namespace QuietPieces.Game.CorePlay;

[Flags]
public enum TouchFlags
{
    None = 0,
    Tap = 1,
    Drag = 2,
    Zoom = 4,
    LongPress = 8,
    DoubleClick = 16,
    All = 255,
}

/// <summary>An invisible panel over a play area: tells taps, double taps, long presses, drags and pinches apart.</summary>
public class TouchPanel : SimpleMonoPaintView, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag, IEndDrag, IPinch
{
    public const float DoubleClickInterval = 0.3f;
    public const float DoubleClickDistance = 25;
    private TouchFlags _touchFlags = TouchFlags.All;
    private PinchState? _lastGestureState;
    private bool _enable;
    private bool _dropClick;
    private bool _isDown;
    private Vector2 _position;
    private double _longPressTriggerTime;
    private (Vector2 Position, double Time) _firstTapOfDoubleClick;
    private PointerEvent? _eventDataDown;
    private PointerEvent? _dragCache;

    public delegate void PointerEventHandler(PointerEvent data);

    /// <summary>The point between the fingers, and the step's scale.</summary>
    public delegate void ZoomEventHandler(float x, float y, float zoom);

    /// <summary>Every drag as it comes.</summary>
    public List<PointerEventHandler> OnOriginDrag { get; } = [];

    /// <summary>Two fingers that move together count as one.</summary>
    public List<PointerEventHandler> OnDragList { get; } = [];

    public List<PointerEventHandler> OnDragStartList { get; } = [];

    public List<PointerEventHandler> OnDragEndList { get; } = [];

    public List<PointerEventHandler> OnClickList { get; } = [];

    public List<PointerEventHandler> OnLongPressList { get; } = [];

    public List<PointerEventHandler> OnDoubleClickList { get; } = [];

    public List<PointerEventHandler> OnSingleFingerDownList { get; } = [];

    public List<PointerEventHandler> OnSingleFingerUpList { get; } = [];

    public List<PointerEventHandler> OnPointDownList { get; } = [];

    public List<PointerEventHandler> OnPointUpList { get; } = [];

    public List<ZoomEventHandler> OnZoomList { get; } = [];

    public List<ZoomEventHandler> OnZoomEndList { get; } = [];

    public bool DragDoubleFinger { get; set; } = true;

    public void EnableSystemEvents(bool enable)
    {
        (_enable, _touchFlags) = (enable, enable ? TouchFlags.All : TouchFlags.None);
        if (Owner.Get<Empty4Raycast>() is { } area) area.RaycastTarget = enable;
    }

    public void SetTouchMode(TouchFlags flags) => _touchFlags = flags;

    public void EnableTouchMode(TouchFlags flags) => _touchFlags |= flags;

    public void DisableTouchMode(TouchFlags flags) => _touchFlags &= ~flags;

    public bool IsTouchFlagEnabled(TouchFlags target) => (_touchFlags & target) == target;

    /// <summary>Called by a tap's handler: no double tap begins with this one.</summary>
    public void DropDoubleClick() => _dropClick = true;

    public bool IsOriginUp(Vector2 position)
    {
        var away = Vector2.Abs(position - _position);
        return MathF.Max(away.X, away.Y) <= LongPressAreaDistance;
    }

    public void EndLongPress() => _longPressTriggerTime = 0;

    public bool IsZooming() => _lastGestureState is PinchState.Began or PinchState.Changed;

    public override void OnPageStart(PaintInfoBase paintInfo)
    {
        EnableSystemEvents(true);
        RefreshSize();
    }

    public override void OnPageStop(PaintInfoBase paintInfo)
    {
        EnableSystemEvents(false);
        if (Owner.Get<RectMask>() is { } mask) mask.Enabled = true;
    }

    public override void OnPaintComplete(PaintInfoBase paintInfo) => EnableSystemEvents(false);

    public void OnPointerDown(PointerEvent e)
    {
        if (Input.Touches <= 1)
        {
            (_isDown, _position, _eventDataDown) = (true, e.Position, e);
            if (UserInfoManager.IsLongPress()) _longPressTriggerTime = Clock.Real + QelXMaster.GameConfigIntValue("area_longpress_time") / 1000.0;
            Call(OnSingleFingerDownList, e);
        }

        Call(OnPointDownList, e);
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (_eventDataDown?.Id == e.Id) Call(OnSingleFingerUpList, e);
        Call(OnPointUpList, e);
        if (IsOriginUp(e.Position)) OnPointerClick(e, _isDown);
        (_isDown, _longPressTriggerTime) = (false, 0);
    }

    /// <summary>Taps are told by their release; this only keeps them from whatever lies below.</summary>
    public void OnPointerClick(PointerEvent e) { }

    public void OnBeginDrag(PointerEvent e)
    {
        if (CanDrag()) Call(OnDragStartList, e);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (CanDrag()) Call(OnDragEndList, e);
    }

    public void OnDrag(PointerEvent e)
    {
        if (!CanDrag()) return;
        Call(OnOriginDrag, e);
        if (DragDoubleFinger && Input.Touches == 2)
        {
            if (_dragCache is null)
            {
                _dragCache = e;
                return;
            }

            if (_dragCache.Id == e.Id)
            {
                _dragCache = e;
            }
            else
            {
                e.Delta = (_dragCache.Delta + e.Delta) / 2;
                _dragCache = null;
            }
        }

        Call(OnDragList, e);
    }

    public void OnPinch(PointerEvent e)
    {
        if (!_enable) return;
        _lastGestureState = e.State;
        if (!IsTouchFlagEnabled(TouchFlags.Zoom) || e.State == PinchState.Began) return;
        foreach (var handler in e.State == PinchState.Ended ? OnZoomEndList : OnZoomList) handler(e.Focus.X, e.Focus.Y, e.Zoom);
    }

    /// <summary>The canvas above tray and banner.</summary>
    public virtual void RefreshSize()
    {
        float bottom = LayoutInfoHelper.BottomAdHeight(false) + LayoutInfoHelper.PenScrollViewHeight();
        Transform.LocalPosition = new(-_Global.CanvasWidth / 2, bottom - _Global.CanvasHeight / 2);
        Transform.SizeDelta = new(_Global.CanvasWidth, _Global.CanvasHeight - bottom);
    }

    protected override void OnFrame()
    {
        if (_longPressTriggerTime == 0 || !_isDown || Clock.Real < _longPressTriggerTime) return;
        _longPressTriggerTime = 0;
        if (IsTouchFlagEnabled(TouchFlags.LongPress) && _eventDataDown is { Dragging: false } e && IsOriginUp(e.Position)) Call(OnLongPressList, e);
    }

    protected override void OnDestroy()
    {
        OnClickList.Clear();
        OnLongPressList.Clear();
        OnDragList.Clear();
        OnZoomList.Clear();
    }

    private static int LongPressAreaDistance => QelXMaster.GameConfigIntValue("long_press_area_distance", 100);

    private static void Call(List<PointerEventHandler> handlers, PointerEvent e)
    {
        foreach (var handler in handlers) handler(e);
    }

    private bool CanDrag() => IsTouchFlagEnabled(TouchFlags.Drag) && Input.Touches <= 2 && (DragDoubleFinger || Input.Touches != 2);

    private void OnPointerClick(PointerEvent e, bool wasDown)
    {
        if (!wasDown || e.Dragging || !IsTouchFlagEnabled(TouchFlags.Tap)) return;
        Call(OnClickList, e);
        var (position, time) = _firstTapOfDoubleClick;
        _firstTapOfDoubleClick = default;
        if (_dropClick)
        {
            _dropClick = false;
        }
        else if (time > 0 && Clock.Real - time <= DoubleClickInterval && Vector2.Distance(position, e.Position) < DoubleClickDistance)
        {
            if (IsTouchFlagEnabled(TouchFlags.DoubleClick)) Call(OnDoubleClickList, e);
        }
        else
        {
            _firstTapOfDoubleClick = (e.Position, Clock.Real);
        }
    }
}
