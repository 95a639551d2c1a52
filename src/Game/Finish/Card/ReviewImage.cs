namespace QuietPieces.Game.Finish;

/// <summary>Starts and stops the replay of a finished picture, if it has one.</summary>
public sealed class ReviewImage
{
    private IReviewHandler? _reviewHandler;
    private Action<IReviewHandlerAnimState>? _callback;
    private Action? _reviewCoroutine;

    public IReviewHandler? ReviewHandler => _reviewHandler;

    /// <summary>Started, and not stopped since.</summary>
    public bool InReview { get; private set; }

    public void BindReviewHandler(IReviewHandler handler, Action<IReviewHandlerAnimState> callback)
    {
        (_reviewHandler, _callback) = (handler, callback);
        handler.AddStateCallBack(callback);
        if (InReview) handler.StartReview();
    }

    public void UnbindReviewHandler()
    {
        // The end isn't told any more.
        if (_callback is not null) _reviewHandler?.RemoveStateCallBack(_callback);
        StopReview();
        (_reviewHandler, _callback) = (null, null);
    }

    public void StartReview(float delay)
    {
        QelCoroutineUtil.CancelDispatch(_reviewCoroutine);
        _reviewCoroutine = () =>
        {
            InReview = true;
            _reviewHandler?.StartReview();
        };
        QelCoroutineUtil.DispatchAfter(delay, _reviewCoroutine);
    }

    public void StopReview()
    {
        QelCoroutineUtil.CancelDispatch(_reviewCoroutine);
        InReview = false;
        _reviewHandler?.FinishNow();
    }
}
