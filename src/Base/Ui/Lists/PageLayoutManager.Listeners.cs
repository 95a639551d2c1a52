namespace QuietPieces.Base.Ui;

/// <summary>The listeners of a carousel. None is told twice.</summary>
public sealed partial class PageLayoutManager
{
    private Action? _startDrag;
    private Action? _endDrag;
    private Action? _moveToNewCycle;
    private Action<int>? _settleDown;
    private Action<int, float>? _moving;

    public void AddStartDragListener(Action listener) => _startDrag = _startDrag - listener + listener;

    public void RemoveStartDragListener(Action listener) => _startDrag -= listener;

    public void AddEndDragListener(Action listener) => _endDrag = _endDrag - listener + listener;

    public void RemoveEndDragListener(Action listener) => _endDrag -= listener;

    /// <summary>Gets the page on which it rests.</summary>
    public void AddSettleDownListener(Action<int> listener) => _settleDown = _settleDown - listener + listener;

    public void RemoveSettleDownListener(Action<int> listener) => _settleDown -= listener;

    /// <summary>Gets the page that comes, and how much of the way is done.</summary>
    public void AddMovingListener(Action<int, float> listener) => _moving = _moving - listener + listener;

    public void RemoveMovingListener(Action<int, float> listener) => _moving -= listener;

    /// <summary>Told just before an endless carousel jumps to another copy of its pages.</summary>
    public void AddMoveToNewCycleListener(Action listener) => _moveToNewCycle = _moveToNewCycle - listener + listener;

    public void RemoveMoveToNewCycleListener(Action listener) => _moveToNewCycle -= listener;
}
