namespace QuietPieces.Game.Gallery;

/// <summary>The tags of My Puzzles side by side. A dark pill runs to the chosen one.</summary>
public sealed class MyArtTags01 : Component
{
    public const float ItemInterval = 72;

    /// <summary>How far a pill reaches beyond its tag.</summary>
    public const float Overhang = 24;
    private const float Seconds = 0.3f;
    private const float SmallText = 40, BigText = 52;
    private readonly Dictionary<MyArtTagVm, MyArtTagItem> _items = [];
    [Setting] public RectTransform _content = null!;
    [Setting] public RectTransform _selectedBar = null!;

    /// <summary>Only measures.</summary>
    [Setting] public Label _calculateText = null!;
    private IReadOnlyList<MyArtTagVm> _categories = [];
    private MyArtTagVm? _lastSelectedTag;

    private static float StartOffset => _Global.IsPad ? 60 : 40;

    public void Init(IReadOnlyList<MyArtTagVm> tags)
    {
        _categories = tags;
        var template = StaticResourceLoader.Load<SceneObject>("Prefab/uGUI/RowItem/MyArtTag02");
        foreach (var tag in tags)
        {
            (tag.TagSmallTextWidth, tag.TagBigTextWidth) = (Measure(tag, SmallText), Measure(tag, BigText));
            tag.AddListener(SelectedListener);
            if (tag.Selected) _lastSelectedTag = tag;
            _items[tag] = CanvasController.InstantiateGameObject(template, _content.Owner)!.Get<MyArtTagItem>()!;
            _items[tag].OnBind(tag);
        }

        Place(animation: false);
    }

    /// <summary>How many pictures the chosen tag has.</summary>
    public void ShowCount(int count)
    {
        foreach (var (tag, item) in _items) item.ShowCount(tag.Selected ? count : 0);
    }

    protected override void OnDestroy()
    {
        foreach (var tag in _categories) tag.RemoveListener(SelectedListener);
    }

    private static void Move(RectTransform rect, float x, float width, bool animation)
    {
        Tween.Kill(rect);
        var (place, size) = (rect.AnchoredPosition with { X = x }, rect.SizeDelta with { X = width });
        if (animation)
        {
            rect.MoveTo(place, Seconds);
            rect.SizeTo(size, Seconds);
            return;
        }

        (rect.AnchoredPosition, rect.SizeDelta) = (place, size);
    }

    private float Measure(MyArtTagVm tag, float size)
    {
        (_calculateText.Text, _calculateText.FontSize) = (tag.TagDisplayName, size);
        return _calculateText.PreferredWidth + 2 * Overhang;
    }

    private void SelectedListener(MyArtTagVm tag, bool selected)
    {
        if (!selected) return;
        var last = _lastSelectedTag;
        _lastSelectedTag = tag;
        last?.OnTagSelected(false);
        Place(Owner.ActiveInScene);
    }

    private void Place(bool animation)
    {
        float x = StartOffset;
        foreach (var tag in _categories)
        {
            float width = tag.Selected ? tag.TagBigTextWidth : tag.TagSmallTextWidth;
            Move(_items[tag].Transform, x, width, animation);
            if (tag.Selected) Move(_selectedBar, x, width, animation);
            x += width + ItemInterval;
        }

        _content.SizeDelta = _content.SizeDelta with { X = x - ItemInterval + StartOffset };
    }
}
