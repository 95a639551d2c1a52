namespace QuietPieces.Game.CorePlay;

/// <summary>How the way into a puzzle looks.</summary>
public abstract class LoadProcessViewBase : Component
{
    private Action<LoadProcessViewBase>? _onViewStart;
    private bool _showState;
    private float _cacheProgress;

    protected LoadProcessModel Model { get; private set; } = null!;

    /// <summary>While it is set, progress waits.</summary>
    public bool ShowState
    {
        get => _showState;
        set
        {
            if (value == _showState) return;
            _showState = value;
            if (!value) OnTweenProgress(_cacheProgress);
        }
    }

    /// <summary>An object that takes clicks.</summary>
    public abstract SceneObject BackButton { get; }

    public void Init(LoadProcessModel model, Action<LoadProcessViewBase> onViewStart)
    {
        (Model, _onViewStart) = (model, onViewStart);
        (_cacheProgress, _showState) = (0, false);
    }

    public void OnUpdateProgress(float progress, bool force)
    {
        if (_showState && !force) _cacheProgress = progress;
        else OnTweenProgress(progress);
    }

    /// <summary>The page must not go on yet.</summary>
    public abstract bool NeedWaitAnim();

    public abstract IEnumerator<Wait?> GetShowAnim();

    public abstract IEnumerator<Wait?> GetHideAnim();

    public abstract IEnumerator<Wait?> GetEnterPlayAnim(BaseUI? playPage, Action? beforeStart);

    /// <summary>0 to 100.</summary>
    public abstract void OnTweenProgress(float progress);

    public abstract void SetBackButtonEnable(bool enable);

    protected override void OnFirstFrame() => _onViewStart?.Invoke(this);
}
