namespace QuietPieces.Game.Gallery;

/// <summary>A chapter of a story. There is one such page, and it shows where the player is reading.</summary>
public sealed class StoryModeCategorySlide : BaseUI
{
    private const string Folder = "Category/StoryModePage/";
    private const float BackBesideEdge = 120, AboveFoot = 40, AboveEdge = 20;
    private readonly List<StoryModeRowItem> _itemList = [];
    private StoryChapterItemMeta? _chapterMeta;
    private PictureItemBuilder _itemBuilder = null!;
    private ScrollRectFaster _scrollRect = null!;
    private StoryModeCategorySlideTop _top = null!;
    private StoryModeCategorySlideBottom _bottom = null!;
    private Color _themeColor;

    /// <summary>It was built for a wide window.</summary>
    private bool _isWide;

    /// <summary>By one of the doors into the current chapter. Settings may lead newcomers straight to its picture.</summary>
    public static void Enter(StoryHitPointSourceType door, PageSourceType from, Action? entered = null)
    {
        StoryModelControl.Instance.HitPointESStoryClick(door);
        if (StoryModelControl.Instance.CheckIsEnterLoading())
        {
            StoryModelControl.Instance.EnterCurrentPicture(from);
            entered?.Invoke();
            return;
        }

        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
        MgrUI.instance.Push<StoryModeCategorySlide>(entered);
    }

    /// <summary>After a picture of a story. A page that lies below already shows the new chapter by itself.</summary>
    public static void TryShow(string picId)
    {
        if (!StoryModelControl.Instance.CheckIsStoryModelPicture(picId)) return;
        if (!MgrUI.instance.CheckHasUI<StoryModeCategorySlide>(out _)) MgrUI.instance.Push<StoryModeCategorySlide>();
    }

    public override PageSourceType GetPageName() => PageSourceType.Story;

    public override TransitionStyle GetTransitionStyle() => new(true, true, false);

    /// <summary>Below a print that slides over it, it stays where it is.</summary>
    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultFadeAni(0.28f, 0.28f), AnimationParams.DefaultFadeAni(0.28f, 0.28f)];

    public override AnimationParams[] GetTransitionAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultTransitionAni(), AnimationParams.DefaultTransitionAni()];

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        CategoryDetailSlideMgr.Instance.Init(_scrollRect);
        StoryModelControl.Instance.SetHasPlayedStory();
        if (_chapterMeta == StoryModelControl.Instance.CurrentChapterItem) RefreshUI();
        else OnCreateView();
    }

    protected override string GetPrefabPath() => PathOf("StoryModeCategorySlide");

    protected override bool initUI()
    {
        _itemBuilder = new PictureItemBuilder(null, PictureDisplayEnum.RealTime, new ItemSource(PageSourceType.Story),
            cacheImageDisplayArgs: CacheImageDisplayArgs.StoryPictureItem);
        _scrollRect = Part<ScrollRectFaster>("Scroll View");
        MgrInput.Get(panel.Find("BtnBack")!).onClick = _ => OnClose();
        Screen.WindowChanged += OnWindowChanged;
        return base.initUI();
    }

    protected override void OnDestroy()
    {
        Screen.WindowChanged -= OnWindowChanged;
        base.OnDestroy();
    }

    private static string PathOf(string part) => $"Prefab/uGUI{(_Global.IsPad ? "_Pad" : "")}/{Folder}{part}";

    private void OnCreateView()
    {
        var chapter = _chapterMeta = StoryModelControl.Instance.CurrentChapterItem;
        _itemList.Clear();
        foreach (var old in _scrollRect.Content.Owner.Children.ToArray()) old.DestroyNow();
        if (Color.TryParse(chapter.GetStoryBackgroundColor(), out var color)) _themeColor = color;
        else _themeColor = StoryModeTemplate.Ground;
        Part<Image>("Bg").Color = _themeColor;
        StoryModeTemplate.Show(Part<CacheImage>("Bg/Picture"), chapter.GetStoryBackgroundImage());

        _isWide = WideTable.IsOn;
        T Add<T>(string template) where T : Component =>
            CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(PathOf(template)), _scrollRect.Content.Owner)!.Part<T>();

        _top = Add<StoryModeCategorySlideTop>("StoryModeCategoryTop" + (_isWide ? "Wide" : ""));
        _top.InitTop(chapter, _themeColor);
        foreach (var content in chapter.ContentList)
        {
            var row = Add<StoryModeRowItem>("CategoryStoryModeItem" + (_isWide ? "Wide" : content.Index % 2 == 0 ? "1" : "2"));
            row.Init(content, _themeColor, _itemBuilder);
            _itemList.Add(row);
        }

        _bottom = Add<StoryModeCategorySlideBottom>("StoryModeCategoryBottom");
        _bottom.InitBottom(chapter, _themeColor, TurnTo);
        _scrollRect.StopMovement();
        RefreshUI();
        LocatePictureItem();
    }

    /// <summary>Also when words have changed: in a wide window they take as much room as they need.</summary>
    private void Arrange()
    {
        float height = _top.Transform.Rect.Height;
        if (_isWide)
        {
            _top.GoAcross();
            height = StoryPath.Lay(_itemList, height, _top.Part<SceneObject>("Path"), StoryModeTemplate.AccentOf(_chapterMeta!.ParentBookItem));
            // The foot stands at the window's, where there is room.
            height = MathF.Max(height + AboveFoot, Screen.Height - _bottom.Transform.Rect.Height - AboveEdge);
        }
        else
        {
            foreach (var row in _itemList)
            {
                row.Transform.SetAnchoredPositionY(-height);
                height += row.Transform.Rect.Height;
            }
        }

        _bottom.Transform.SetAnchoredPositionY(-height);
        _scrollRect.Content.SizeDelta = _scrollRect.Content.SizeDelta with { Y = height + _bottom.Transform.Rect.Height + _Global.SafeBottom };
        float left = _isWide ? BackBesideEdge - (Screen.Window.Width - Screen.Width) / 2 : Tokens.PageMargin;
        foreach (var back in new[] { Part<RectTransform>("BtnBack"), _bottom._turnBack.Transform }) back.SetAnchoredPositionX(left);
    }

    private void OnWindowChanged()
    {
        if (_chapterMeta is null) return;
        if (_isWide != WideTable.IsOn) OnCreateView();
        else if (_isWide) Arrange();
    }

    /// <summary>The newest open picture is in sight.</summary>
    private void LocatePictureItem()
    {
        var row = _itemList[GetLatestUnlockItemIndex()].Transform;
        float hidden = row.Rect.Height - row.AnchoredPosition.Y - _Global.CanvasHeight;
        _scrollRect.Content.AnchoredPosition = new Vector2(0, Math.Max(0, hidden));
    }

    private int GetLatestUnlockItemIndex() => Math.Max(0, _chapterMeta!.ContentList.FindLastIndex(static content => content.IsUnlocked));

    private void RefreshUI()
    {
        foreach (var row in _itemList) row.RefreshUI(StoryModelControl.Instance.Preview);
        _bottom.RefreshUI();
        Arrange();
    }

    private void TurnTo(StoryChapterItemMeta chapter)
    {
        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
        StoryModelControl.Instance.SelectedChapter(chapter);
        OnCreateView();
    }

    private void OnClose()
    {
        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
        MgrUI.instance.Pop(this, null);
    }
}
