namespace QuietPieces.Base.Ui;

/// <summary>Shows and hides all pages, one change at a time. Requests wait in a line; whatever happens to a page, its request ends.</summary>
public sealed partial class MgrUI : SingleMono<MgrUI>
{
    internal const float DoubleClick = 0.5f;
    private readonly List<BaseUI> listSlide = [];
    private readonly List<BaseUI> listPop = [];
    private readonly List<BaseUI> listAll = [];
    private SceneObject _uiRoot = null!;
    private SceneObject _uiSlide = null!;
    private SceneObject _uiPopup = null!;
    private SceneObject _uiToast = null!;
    private EventSystem? _eventSystem;
    private Action? _dispatchAction;
    private int _expected;

    /// <summary>After every change.</summary>
    public ShareEvent<PendingRecord> EPageShow { get; } = ShareEvent.BuildEvent<PendingRecord>("MgrUI.EPageShow");

    public SceneObject UIRoot => _uiRoot;

    public SceneObject UISlide => _uiSlide;

    public SceneObject UIPopup => _uiPopup;

    public SceneObject UIToast => _uiToast;

    public SceneObject GetMainSlideTransform => _uiSlide;

    /// <summary>A page comes or goes, or waits for that.</summary>
    public bool IsMoving => _recordInHanding is not null || _pendingRecords.Count > 0;

    /// <summary>What the player asked for isn't there yet: its page is on its way, or something is loaded before it can come.</summary>
    public bool IsOpening => IsMoving || _expected > 0;

    public int PopCount => listPop.Count;

    public int SlideCount => listSlide.Count;

    public BaseUI? CurTopSlide => GetTopSlide();

    /// <summary>Sets up the scene's roots and shows the first page.</summary>
    public void InitUI<T>(Action? complete = null) where T : BaseUI => ResourcesManager.Instance.OnOpportunityChange(ResourcesManager.Opportunity.List, _ =>
    {
        Init(initComplete);
        _Global.Init();
        QelMultiScreen.SetRectProfileValue();
        QelGCUtil.RequestLargeMemory();
        _uiRoot = UiScene.Find();
        _eventSystem = EventSystem.Current;
        Owner.SetParent(_uiRoot);
        Owner.SiblingIndex = 0;
        (_uiSlide, _uiPopup, _uiToast) = (_uiRoot.Find("CanvasSlide")!, _uiRoot.Find("CanvasPop")!, _uiRoot.Find("CanvasToast")!);
        (inited, initing) = (true, false);
        EventManager.Instance.StartListening("back", HandleBackPress);
        EventManager.Instance.StartListening("enter", HandleEnter);
        MgrToast.Init();
        Push<T>(null);
        complete?.Invoke();
        if (QelXMaster.GameConfigBoolValue("unload_unused_asset_switch")) MgrUnloadAssets.UnloadUnusedAssetsImmediate();
        QelGCUtil.TriggerForceGC();
    });

    /// <summary>For what the player asked for, when its page comes only at the end of this.</summary>
    public void Expect(Task loading)
    {
        _expected++;
        Await().Forget();

        async Task Await()
        {
            try
            {
                await loading;
            }
            finally
            {
                _expected--;
            }
        }
    }

    /// <summary>Whether such a page is open, or will be.</summary>
    public bool CheckHasUI<T>(out PendingRecord? pending) where T : BaseUI
    {
        pending = _pendingRecords.Find(static r => r.Type == typeof(T));
        return pending is not null || listAll.Exists(static page => page is T);
    }

    /// <summary>Whether it is the page that is being shown or hidden.</summary>
    public bool CheckIsTop(BaseUI page) => _recordInHanding is { } record && ReferenceEquals(record.BaseUi, page);

    public BaseUI? GetTopSlide() => listSlide.LastOrDefault();

    public BaseUI? GetTopPopup() => listPop.LastOrDefault();

    public PageSourceType? GetTopViewPageSourceType() => (GetTopPopup() ?? GetTopSlide())?.GetPageName();

    public List<PageSourceType> GetPageStacks() => [.. listSlide.Concat(listPop).Select(static page => page.GetPageName())];

    public List<BaseUI> GetPopupStacks() => [.. listPop];

    public List<BaseUI> GetSlideStacks() => [.. listSlide];

    /// <summary>The highest order of all open pages; the next one lies a hundred above.</summary>
    public int CurTopOrder()
    {
        int order = 0;
        foreach (var page in listAll) order = Math.Max(order, page.PageOder);
        return order;
    }

    public string DumpSlide() => string.Concat(listSlide.Select(static page => page.GetPageName() + "-"));

    /// <summary>No input at all for a while.</summary>
    public void DisableInput(float timeOut)
    {
        _eventSystem?.Owner.Hide();
        QelCoroutineUtil.CancelDispatch(_dispatchAction);
        _dispatchAction = QelCoroutineUtil.DispatchAfter(timeOut, EnableInput);
    }

    public void EnableInput() => _eventSystem?.Owner.Show();

    /// <summary>Some players click everything twice. The second click neither closes what the first one opened, nor reaches what lies behind.</summary>
    /// <param name="openedAt">By the game's time.</param>
    public void CloseByClick(double openedAt, Action close)
    {
        if (Clock.Time - openedAt < DoubleClick) return;
        close();
        DisableInput(DoubleClick);
    }
}
