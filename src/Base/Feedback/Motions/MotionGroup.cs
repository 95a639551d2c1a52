namespace QuietPieces.Base.Feedback;

public sealed class MotionGroupItem
{
    public string MotionName = "";

    public Action<MotionReturnModel>? MotionCallback;
}

/// <summary>Motions that are loaded together, one a frame, so that a page can wait for all of them.</summary>
public sealed class MotionGroup
{
    private readonly AsyncAbortController _controller;
    private readonly List<MotionGroupItem> _motionItems = [];
    private int _motionFinishCount;
    private bool _isLoading;
    private Routine? _loadCoroutine;

    public MotionGroup(string name)
    {
        _controller = new AsyncAbortController(name);
        Complete = ShareEvent.BuildEvent(name + " Complete Event");
        Progress = ShareEvent.Build<FloatVariable>(name + " Progress Variable");
    }

    /// <summary>0 to 100.</summary>
    public FloatVariable Progress { get; }

    public ShareEvent Complete { get; }

    public int MotionNumber => _motionItems.Count;

    public MotionGroup AddMotion(MotionGroupItem item)
    {
        _motionItems.Add(item);
        return this;
    }

    public MotionGroup AddMotion(string motionName, Action<MotionReturnModel>? callback) =>
        AddMotion(new MotionGroupItem { MotionName = motionName, MotionCallback = callback });

    public void Start()
    {
        if (_isLoading) throw new InvalidOperationException("Unable to Start twice");
        (_isLoading, _motionFinishCount) = (true, 0);
        if (MotionNumber > 0)
        {
            _loadCoroutine = QelCoroutineUtil.StartCoroutine(Load());
            return;
        }

        Progress.Value = 100;
        _isLoading = false;
        Complete.Raise();
    }

    /// <summary>What is on its way still loads, but isn't told.</summary>
    public void Abort()
    {
        if (!_isLoading) return;
        QelCoroutineUtil.StopCoroutine(_loadCoroutine);
        _isLoading = false;
        _motionItems.Clear();
        _controller.Abort();
    }

    private IEnumerator<Wait?> Load()
    {
        for (int i = 0; i < _motionItems.Count; i++)
        {
            var item = _motionItems[i];
            MotionManager.Instance.MotionOccur(item.MotionName, _controller, model => Deliver(item, model));
            yield return null;
        }
    }

    private void Deliver(MotionGroupItem item, MotionReturnModel model)
    {
        _motionFinishCount++;
        QelCoroutineUtil.StartCoroutine(CheckAtFrameEnd());
        item.MotionCallback?.Invoke(model);
    }

    private IEnumerator<Wait?> CheckAtFrameEnd()
    {
        yield return Wait.FrameEnd;
        if (!_isLoading) yield break;
        Progress.Value = _motionFinishCount * 100f / MotionNumber;
        if (_motionFinishCount < MotionNumber) yield break;
        _isLoading = false;
        Complete.Raise();
    }
}
