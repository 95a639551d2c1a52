namespace QuietPieces.Game.Gallery;

/// <summary>The storybooks of the gallery, side by side.</summary>
public sealed class StyleStory : ViewHolder, IGalleryStrip
{
    public const float Height = 1082;
    private const int Most = 20;
    [Setting] public VHScrollRect _scrollRect = null!;
    [Setting] public SceneObject _itemPrefab = null!;
    [Setting] public Label _title = null!;
    [Setting] public SceneObject _newFlag = null!;
    private StyleStoryAdapter? _adapter;

    public override float GetSize(object? meta) => Height;

    public override void DeActivate() => Owner.Active = false;

    public void SetParentScrollRect(ScrollRectFaster page) => _scrollRect.parentScroll = page;

    public void SetMold(StoryRowMeta row)
    {
        bool isFirst = _adapter is null;
        _adapter ??= _scrollRect.Transform.GetOrAddComponent<StyleStoryAdapter>();
        _adapter.SetBookItems(row.BookList);
        if (!isFirst) return;
        _adapter.SetTempView(StyleStoryAdapter.DEFAULT_VIEW_TYPE, _itemPrefab);
        _scrollRect.Transform.GetOrAddComponent<RecycleView>()
            .Init(_scrollRect, _adapter, Tokens.PageMargin, Tokens.PageMargin - StyleStoryItem.Gap);
        this.Part<StripEdges>().Init(_scrollRect);
    }

    protected override void OnEnable()
    {
        _newFlag.Active = !StoryModelControl.Instance.IsHasPlayedStory;
        _newFlag.Transform.SetAnchoredPositionX(_title.Transform.AnchoredPosition.X + _title.PreferredWidth + 20);
    }

    private sealed class StyleStoryAdapter : RecycleAdapter<ViewHolder>
    {
        private List<StoryBookItemMeta> _storyBookList = [];

        public void SetBookItems(List<StoryBookItemMeta> books) => _storyBookList = books;

        public override ViewHolder OnCreateView(SceneObject parent, int viewType)
        {
            var card = CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!;
            card.Active = true;
            return card.Part<StyleStoryItem>();
        }

        public override void OnBindView(ViewHolder view, int position) => ((StyleStoryItem)view).SetItemMeta(_storyBookList[position]);

        /// <summary>All books are equally wide.</summary>
        public override object? Lengths => this;

        public override int GetItemCount() => Math.Min(_storyBookList.Count, Most);
    }
}

/// <summary>A storybook: its cover, what it is about, and how much of it is read.</summary>
public sealed class StyleStoryItem : ViewHolder
{
    public const float Gap = 40, BarWidth = 351.5f;
    [Setting] public Image _bgImage = null!;
    [Setting] public CacheImage _cacheImage = null!;
    [Setting] public GradientUtil _edge = null!;
    [Setting] public Label _topicName = null!, _topicIntroduction = null!, _progressText = null!;
    [Setting] public Image _progressFg = null!;
    [Setting] public CanvasGroup completeCanvasGroup = null!;
    [Setting] public SceneObject _button = null!;
    private StoryBookItemMeta? _book;

    public override float GetSize(object? meta) => StoryBookTemplate.CardWidth + Gap;

    public override bool ShouldDisable() => true;

    public void SetItemMeta(StoryBookItemMeta book)
    {
        if (book.ID == _book?.ID) return;
        _book = book;
        UpdateDisplay();
    }

    protected override void OnFirstFrame()
    {
        MgrInput.Get(_button).onClick = _ => ShowSlide();
        MgrInput.Get(_cacheImage.Owner).onClick = _ => ShowSlide();
    }

    protected override void OnEnable()
    {
        if (_book is not null) UpdateDisplay();
    }

    private void UpdateDisplay()
    {
        string ground = _book!.GetCoverBgColor(), button = _book.GetCoverButtonColor();
        if (Color.TryParse(ground, out var dark) && Color.TryParse(button, out var light))
        {
            _bgImage.Color = _button.Part<Label>("Text").Color = completeCanvasGroup.Owner.Part<Image>("CompleteIconTick").Color = dark;
            (_edge.topColor, _edge.bottomColor) = ((Color32)dark.WithAlpha(0), (Color32)dark);
            _button.Part<Image>().Color = _progressFg.Color = _progressText.Color = completeCanvasGroup.Owner.Part<Image>().Color = light;
        }
        else
        {
            string text = $"Story Entrance BgColor is Parse Fail, The BgColorStr: {ground} , The BtnColorStr: {button}";
            QelLog.LogFatal(1700, text, FatalLevel.Normal);
        }

        (_topicName.Text, _topicIntroduction.Text) = (_book.Title, _book.Des);
        StoryModeTemplate.Show(_cacheImage, _book.GetCoverImage(), CacheImageDisplayArgs.Today900Item);
        UpdateProgress();
    }

    private void UpdateProgress()
    {
        int done = _book!.GetFinishedContentCount(), total = _book.AllContentCount;
        _progressText.Text = $"{done}/{total}";
        completeCanvasGroup.Alpha = done == total ? 1 : 0;
        _progressFg.Transform.SetSizeDeltaX((float)done / total * BarWidth);
        _progressFg.Owner.Active = done > 0;
    }

    private void ShowSlide()
    {
        StoryModelControl.Instance.SelectedBook(_book!);
        StoryModeCategorySlide.Enter(StoryHitPointSourceType.Discover, PageSourceType.Category);
    }
}
