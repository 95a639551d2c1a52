namespace QuietPieces.Game.Puzzle;

// What the tray is doing. A state that takes time comes to its own end before another one begins, and what needs the tray, such as a click on a tool, waits until it rests.
public sealed partial class JigsawPenHolder
{
    private readonly List<Action> _waiting = [];
    private State _current;
    private Routine? _routine;
    private bool _isBusy;

    public enum State
    {
        Idle,
        Scroll,

        /// <summary>A piece is in the hand, above the tray.</summary>
        MoveInHolder,
        TransMove2Panel,
        TransPickInHolder,
        TransDropInHolder,
        Clean,
        Filtrate,
        ClearAnim,
        ResetCleanPieceAni,
        UseToolAni,
    }

    public State CurrentState => _current;

    /// <summary>It does nothing, and the hand is on none of its pieces: a new row would take that along.</summary>
    private bool Rests => _current == State.Idle && _metaMgr.Held is not { LocationStatus: JigsawItemMeta.LocationState.Scroll };

    /// <summary>
    /// For what needs the tray, such as a click: it is answered now, or as soon as that rests. Whoever answers looks only then whether there is anything to do.
    /// A second one that waits for the same doesn't count.
    /// </summary>
    public void WhenItRests(Action answer)
    {
        if (Rests) answer();
        else if (!_waiting.Contains(answer)) _waiting.Add(answer);
    }

    /// <summary>Only from rest.</summary>
    public void SafeChangeState(State state)
    {
        if (_current == State.Idle) ChangeState(state);
    }

    protected override void OnFrame()
    {
        // A player on the way out has no use for it any more.
        if (_waiting.Count == 0 || !Rests || _metaMgr.IsLeaving) return;
        var answer = _waiting[0];
        _waiting.RemoveAt(0);
        answer();
    }

    private void ChangeState(State next)
    {
        if (_isBusy) return;
        Leave(_current, next);
        _current = next;
        Enter(next);
    }

    private void Leave(State state, State next)
    {
        if (state != State.Scroll || next is not (State.TransPickInHolder or State.Idle) || _lastDragData is not { } e) return;
        if (next == State.Idle) _scroll.OnDrag(e);
        _scroll.OnEndDrag(e);
        if (next == State.TransPickInHolder) _scroll.StopMovement();
    }

    private void Enter(State state)
    {
        switch (state)
        {
            // With the last border piece gone, the filter has nothing more to show. A piece that was put back meanwhile doesn't keep it on.
            case State.Idle when _isFilter && !CanFiltrate():
                WhenItRests(EndFilter);
                break;
            case State.Scroll:
                BeginScroll();
                break;
            case State.TransPickInHolder:
                PickUp();
                break;
            case State.MoveInHolder:
                MoveHeld();
                break;
            case State.TransMove2Panel:
                CarryToBoard();
                break;
            case State.TransDropInHolder:
                PutDown();
                break;
            case State.Clean or State.Filtrate:
                Run(ChangeRow(), then: State.ClearAnim);
                break;
            case State.ClearAnim:
                ShowRow();
                break;
            case State.ResetCleanPieceAni:
                Run(TakeBackFromBoard(), then: State.Idle);
                break;
            case State.UseToolAni:
                Run(UseHint(), then: State.Idle);
                break;
        }
    }

    private void Run(IEnumerator<Wait?> steps, State then)
    {
        _isBusy = true;
        _routine = Routines.Start(ToEnd(steps, then));
    }

    private IEnumerator<Wait?> ToEnd(IEnumerator<Wait?> steps, State then)
    {
        while (Owner.Alive() && steps.MoveNext()) yield return steps.Current;
        if (!Owner.Alive()) yield break;
        _isBusy = false;
        ChangeState(then);
    }
}
