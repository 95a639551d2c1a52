namespace QuietPieces.Base.Ui;

/// <summary>A page or a dialog. The manager makes it, calls it in a fixed order, and destroys it.</summary>
public abstract partial class BaseUI : Component
{
    protected SceneObject panel = null!;
    protected object[]? _param;
    private string _panelUrl = "";
    private bool _showing;
    private bool _hiding;

    /// <summary>Finished; its object goes at the end of the frame.</summary>
    public bool Died { get; private set; }

    /// <summary>The order of its sheet.</summary>
    public int PageOder { get; private set; }

    /// <summary>The direction of its last change.</summary>
    public bool IsVisible { get; private set; }

    public bool Transition => _hiding || _showing;

    public virtual UIType getUiType() => UIType.UITypeSlide;

    public abstract PageSourceType GetPageName();

    /// <summary>False: the back key doesn't close it.</summary>
    public virtual bool OnBackPressed() => true;

    protected virtual bool initData() => true;

    protected virtual bool initUI() => true;

    protected abstract string GetPrefabPath();

    public virtual TransitionStyle GetTransitionStyle() => default;

    /// <summary>How it enters, and how it leaves.</summary>
    public virtual AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) => [enter, exit];

    public virtual AnimationParams[] GetTransitionAnimationParams(AnimationParams enter, AnimationParams exit) => [enter, exit];

    /// <summary>The box of a dialog, without what lies behind it.</summary>
    public virtual RectTransform? GetPopupPanel() => null;

    public virtual float GetPopUpPosition() => 0;

    public SceneObject GetPanel() => panel;

    public void SetParams(object[]? param) => _param = param;

    public object[]? GetParams() => _param;

    public void OnError(Exception? e) => MgrUI.instance.Pop(this, null);

    /// <summary>Makes the panel at the first call. Shown pages are set up while their panel is hidden; the animation activates it.</summary>
    public bool show(bool visible, bool silent)
    {
        IsVisible = visible;
        _panelUrl = GetPrefabPath();
        bool pop = getUiType() == UIType.UITypePop;
        if (panel == null)
        {
            var parent = pop ? MgrUI.instance.UIPopup : MgrUI.instance.UISlide;
            panel = CanvasController.InstantiatePage(StaticResourceLoader.Load<SceneObject>(_panelUrl), parent, pop ? "Popup" : "Default", out int order)
                ?? throw new InvalidOperationException($"The page {GetType().Name} has no template at {_panelUrl}");
            PageOder = order;
            panel.Add<PageScroll>();
        }

        if (!silent) EnablePanelTouchEvent(false);
        if (!visible) return true;
        panel.Active = false;
        StartTouchGuard();
        initData();
        initUI();
        OnCreated();
        return true;
    }

    /// <summary>What lies at this path of the page's template. Says so when it isn't there.</summary>
    protected T Part<T>(string path = "") where T : class => panel.Part<T>(path);

    /// <summary>What the page was opened with, by its type; of several of one type, the one behind so many.</summary>
    protected T Given<T>(int behind = 0) where T : notnull
    {
        foreach (object? given in _param ?? [])
        {
            if (given is T found && behind-- == 0) return found;
        }

        throw new InvalidOperationException($"{GetType().Name} was opened without a {typeof(T).Name}; it got {string.Join(", ", (_param ?? []).Select(static p => p?.GetType().Name ?? "null"))}");
    }

    /// <summary>Whether it is the one that is being shown or hidden.</summary>
    protected bool CheckIsTopUi() => MgrUI.instance.CheckIsTop(this);
}
