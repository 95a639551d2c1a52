namespace QuietPieces.Game.Home;

/// <summary>A small window on the home that shows the scene under repair, and tells when the player can pay for something there.</summary>
public partial class EntranceIconBase : Component, IIconLoaderListener, IRests
{
    public const string OnJumpToTabStory = "OnJumpToTabStory";
    private const int NoScene = -4;

    /// <summary>The picture sways; its corners must not come into the window.</summary>
    private const float Spare = 1.12f;

    [Setting] public RectTransform bg = null!;
    [Setting] public SceneObject redPointGo = null!;
    [Setting] public StateAnimator? helpAnimator;
    [Setting] public StateAnimator? tipsAnimator;
    [Setting] public SceneObject button = null!;
    private readonly IconDecoder _iconDecoder = new();
    private CanvasGroup _canvasGroup = null!;
    private SceneObject? _curIcon;
    private Puppet? _curIconSpin;
    private int _curSceneID, _askedSceneID;
    private bool _init, _isDestroy, _isMoving, _isResting;

    public string? EntranceName { get; private set; }

    /// <summary>If not, it still keeps clicks from the picture behind it.</summary>
    public bool TakesClicks { get; set; } = true;

    /// <summary>Shown when all scenes are whole, and when no icon can be read. Either may be missing.</summary>
    protected SceneObject? StoryTrans { get; set; }

    protected SceneObject? BookTrans { get; set; }

    /// <summary>The scene's own icon.</summary>
    protected SceneObject? CurIcon => _curIcon != null ? _curIcon : null;

    /// <summary>It shows its drawing, or a scene that was finished behind another page.</summary>
    protected bool IsOutOfDate => CurIcon is { Active: false } || Data.GetGetRecentlyUnlockedScene() is { } scene && scene.Id != _askedSceneID;

    protected static DataManager Data => DataManager.Instance;

    protected virtual string BookPath => "BookIcon";

    protected virtual string StoryPath => "StoryIcon";

    protected virtual string TipsPath => "Bg/Tips";

    public virtual void OnLoadSuccess(SceneObject prefab, int sceneId)
    {
        // It may have come late.
        if (_isDestroy || sceneId != _curSceneID) return;
        Owner.Active = true;
        CurIcon?.Destroy();
        _curIcon = prefab.Clone(bg.Owner);
        _curIcon.SiblingIndex = 0;
        _curIcon.Transform.LocalScale = new Vector2(Spare * bg.Rect.Width / _curIcon.Transform.Rect.Width);
        _curIconSpin = _curIcon.Find("entrance")?.Get<Puppet>();
        ShowDrawing(false);
        UpdateIconAniState(Data.GetSceneMetaBySceneID(sceneId));
    }

    public virtual void OnLoadFailed(int sceneId, IIconLoaderListener.ErrorCode code)
    {
        if (_isDestroy || sceneId != _curSceneID) return;
        _curSceneID = NoScene;
        if (sceneId != DataManager.DefaultSceneID && Data.GetSceneMetaBySceneID(DataManager.DefaultSceneID) is { } first)
        {
            Owner.Active = false;
            LoadIcon(first);
            return;
        }

        if (code == IIconLoaderListener.ErrorCode.DecodeError) MainStoryLog.LogFatal("[RgIcon] Load Default Icon Failed");
        // Better than no way into the story.
        ShowDrawing(true);
        Owner.Active = true;
    }

    public virtual void Init()
    {
        if (_init)
        {
            MainStoryLog.LogError("[RgIcon] init twice!");
            return;
        }

        _canvasGroup = Transform.GetOrAddComponent<CanvasGroup>();
        MgrInput.Get(button).onClick = OnClick;
        MainStoryRepository.EventApi.Subscribe(DownloaderItemBuilder.DownLoadSuccessCallback, OnDownloaded);
        MainStoryRepository.EventApi.Subscribe(MainStoryEventConst.ESceneFinished, UpdateIcon);
        SetRedPointTrans();
        SetTrans();
        if (Tips is { } bubble) MgrInput.Get(bubble).onClick = OnClick;
        _init = true;
    }

    public virtual void SetTrans() => (BookTrans, StoryTrans, m_tipsTrans) = (Owner.Find(BookPath), Owner.Find(StoryPath), Owner.Find(TipsPath));

    public virtual bool EntranceIconEnabled() => Data.ConfigSwitch && Data.SceneMetas.Count > 0;

    public virtual void UpdateIcon()
    {
        if (_isDestroy || Owner == null) return;
        if (!EntranceIconEnabled())
        {
            Owner.Active = false;
            return;
        }

        bool isWhole = Data.CheckAllSceneIsFinished();
        if (isWhole && BookTrans is not null && StoryTrans is not null)
        {
            ShowDrawing(true);
            SetRedPointStata(false);
            Owner.Active = true;
            return;
        }

        var scene = isWhole ? Data.GetCurrentScene() : Data.GetGetRecentlyUnlockedScene();
        // Where it can't be read the first one takes its place.
        _askedSceneID = scene?.Id ?? 0;
        if (scene is not null && scene.Id != _curSceneID)
        {
            LoadIcon(scene);
            return;
        }

        if (CurIcon is not null) ShowDrawing(false);
        Owner.Active = true;
        UpdateIconAniState(scene);
    }

    /// <summary>Something can be paid for: it moves, has its red dot, and says so.</summary>
    public virtual void UpdateIconAniState(SceneData? scene)
    {
        if (scene is null) return;
        if (scene.CheckUnlockConditionIsCompleted() && scene.HasEnoughStars(RedDotStyle))
        {
            ShowTips();
            PlayIconAni();
        }
        else
        {
            HideTips();
            StopIconAni();
        }
    }

    public virtual void OnButtonClick(SceneObject clicked)
    {
        MainStoryRepository.CoreProvider.PlayClickEffect(ClickSource.Entrance);
        ShowSceneListPopup();
    }

    public virtual void ShowSceneListPopup()
    {
        Data.MainStoryProvider.Show<SceneListPopup>([true], null, null);
        CloseBubble();
    }

    /// <summary>All windows hear of the click; the one in front answers.</summary>
    public virtual void OnClickRescueGameBanner()
    {
        if (RescueGameEntranceEntryControl.GetTopEntrance<EntranceIconBase>() != this) return;
        if (StoryTabBar.IsOpenTabStoryPage()) MainStoryRepository.EventApi.Raise(OnJumpToTabStory);
        else ShowSceneListPopup();
    }

    public virtual void PlayIconAni()
    {
        _isMoving = true;
        if (_curIconSpin != null) _curIconSpin.Play("dongzuo0", loop: true);
        SetRedPointStata(true);
        Move();
    }

    public virtual void InitWindow() => Init();

    public virtual void InitEntrance(object[] values) => Init();

    public virtual void UpdateEntrance(object[] values) => UpdateIcon();

    public virtual void SetEntranceInfo(object[] values) => EntranceName = values.FirstOrDefault()?.ToString();

    /// <summary>The page stands there again.</summary>
    public void TryShow()
    {
        UpdateIcon();
        _canvasGroup.FadeTo(1, 0.28f).Ease(Ease.OutQuart);
    }

    public void LoadIcon(SceneData? scene)
    {
        if (scene is null) return;
        _curSceneID = scene.Id;
        _iconDecoder.DecodeAndLoadIcon(scene, this);
    }

    /// <summary>The player is away: the home stands still.</summary>
    public void Rest(bool still)
    {
        _isResting = still;
        Move();
    }

    protected override void OnEnable()
    {
        if (_init) UpdateIconAniState(Data.GetGetRecentlyUnlockedScene());
    }

    protected override void OnDestroy()
    {
        _isDestroy = true;
        if (!_init) return;
        MainStoryRepository.EventApi.UnSubscribe(DownloaderItemBuilder.DownLoadSuccessCallback, OnDownloaded);
        MainStoryRepository.EventApi.UnSubscribe(MainStoryEventConst.ESceneFinished, UpdateIcon);
    }

    /// <summary>The window's own picture, in place of the scene's.</summary>
    protected void ShowDrawing(bool show)
    {
        if (CurIcon is { } icon) icon.Active = !show;
        if (BookTrans is { } book) book.Active = show;
        if (StoryTrans is { } story) story.Active = show;
        if (helpAnimator != null) helpAnimator.Owner.Active = !show;
    }

    private void OnClick(SceneObject clicked)
    {
        if (TakesClicks) OnButtonClick(clicked);
    }

    private void StopIconAni()
    {
        _isMoving = false;
        if (_curIconSpin != null) _curIconSpin.Rewind();
        SetRedPointStata(false);
        Move();
    }

    private void Move()
    {
        bool moves = _isMoving && !_isResting;
        if (_curIconSpin != null) _curIconSpin.Freeze = !moves;
        if (helpAnimator != null) helpAnimator.Enabled = moves;
    }

    private void OnDownloaded()
    {
        if (_isDestroy) return;
        if (Data.GetCurrentScene() is { } scene) _iconDecoder.ReleasePrefab(scene.Id);
        UpdateIcon();
    }
}
