namespace QuietPieces.Game.Gallery;

/// <summary>A chapter of a story. There is one such page, and it shows where the player is reading.</summary>
public sealed class StoryModeCategorySlide : BaseUI
{
    private const string Folder = "Category/StoryModePage/";
    private readonly List<StoryModeRowItem> _itemList = [];
    private StoryChapterItemMeta? _chapterMeta;
    private PictureItemBuilder _itemBuilder = null!;
    private ScrollRectFaster _scrollRect = null!;
    private Color _themeColor;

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
        return base.initUI();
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

        float height = 0;
        T Add<T>(string template) where T : Component
        {
            var model = StaticResourceLoader.Load<SceneObject>(PathOf(template));
            var view = CanvasController.InstantiateGameObject(model, _scrollRect.Content.Owner)!;
            view.Transform.SetAnchoredPositionY(-height);
            height += view.Transform.Rect.Height;
            return view.Part<T>();
        }

        Add<StoryModeCategorySlideTop>("StoryModeCategoryTop").InitTop(chapter, _themeColor);
        foreach (var content in chapter.ContentList)
        {
            var row = Add<StoryModeRowItem>(content.Index % 2 == 0 ? "CategoryStoryModeItem1" : "CategoryStoryModeItem2");
            row.Init(content, _themeColor, _itemBuilder);
            _itemList.Add(row);
        }

        Add<StoryModeCategorySlideBottom>("StoryModeCategoryBottom").InitBottom(chapter, _themeColor, TurnTo);
        _scrollRect.StopMovement();
        _scrollRect.Content.SizeDelta = _scrollRect.Content.SizeDelta with { Y = height + _Global.SafeBottom };
        RefreshUI();
        LocatePictureItem();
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
        _scrollRect.Content.Owner.Children[^1].Part<StoryModeCategorySlideBottom>().RefreshUI();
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
