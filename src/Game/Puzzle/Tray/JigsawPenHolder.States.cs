namespace QuietPieces.Game.Puzzle;

// What the tray is doing. A state that takes time keeps later changes waiting until it has ended.
public sealed partial class JigsawPenHolder
{
    private State _current;
    private State _last;
    private State? _waiting;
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

    /// <summary>For a moment: a click that needs the tray can wait for that.</summary>
    public bool IsChangingRow => _current is State.Clean or State.Filtrate or State.ClearAnim or State.ResetCleanPieceAni;

    /// <summary>Only from rest.</summary>
    public void SafeChangeState(State state)
    {
        if (_current == State.Idle) ChangeState(state);
    }

    private void ChangeState(State next)
    {
        if (_isBusy)
        {
            _waiting = next;
            return;
        }

        Leave(_current, next);
        (_last, _current) = (_current, next);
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
                SetFiltrate(false);
                break;
            case State.Scroll:
                Scroll();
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
                Run(ChangeRow());
                break;
            case State.ClearAnim:
                ShowRow();
                break;
            case State.ResetCleanPieceAni:
                Run(TakeBackFromBoard());
                break;
            case State.UseToolAni:
                Run(UseHint());
                break;
        }
    }

    private void Run(IEnumerator<Wait?> steps)
    {
        _isBusy = true;
        _routine = Routines.Start(ToEnd(steps));
    }

    private IEnumerator<Wait?> ToEnd(IEnumerator<Wait?> steps)
    {
        while (Owner.Alive() && steps.MoveNext()) yield return steps.Current;
        _isBusy = false;
        if (!Owner.Alive() || _waiting is not { } next) yield break;
        _waiting = null;
        ChangeState(next);
    }
}
