namespace QuietPieces.Game.Gallery;

/// <summary>The tags of My Puzzles side by side. A dark pill runs to the chosen one.</summary>
public abstract class MyArtTags : Component
{
    /// <summary>How far a pill reaches beyond its tag.</summary>
    public const float Overhang = 24;
    private const float Seconds = 0.3f;
    private const float SmallText = 40, BigText = 52;
    private readonly Dictionary<MyArtTagVm, MyArtTagItem> _items = [];
    [Setting] public RectTransform _content = null!;
    [Setting] public RectTransform _selectedBar = null!;

    /// <summary>Only measures.</summary>
    [Setting] public Label _calculateText = null!;
    private MyArtTagVm? _lastSelectedTag;

    protected IReadOnlyList<MyArtTagVm> _categories { get; private set; } = [];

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

        ResetItemPosition(animation: false, isInit: true);
        ResetContentSize();
        AdjustTagsPos(animation: false);
    }

    /// <summary>How many pictures the chosen tag has.</summary>
    public void ShowCount(int count)
    {
        foreach (var (tag, item) in _items) item.ShowCount(tag.Selected ? count : 0);
    }

    protected static float WidthOf(MyArtTagVm tag) => tag.Selected ? tag.TagBigTextWidth : tag.TagSmallTextWidth;

    protected static void Move(RectTransform rect, float x, float width, bool animation)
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

    protected void MoveItem(MyArtTagVm tag, float x, bool animation) => Move(_items[tag].Transform, x, WidthOf(tag), animation);

    protected abstract void ResetItemPosition(bool animation, bool isInit);

    /// <summary>The pill comes to the chosen tag.</summary>
    protected abstract void AdjustTagsPos(bool animation);

    protected virtual void ResetContentSize() { }

    protected override void OnDestroy()
    {
        foreach (var tag in _categories) tag.RemoveListener(SelectedListener);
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
        ResetItemPosition(Owner.ActiveInScene, isInit: false);
        ResetContentSize();
        AdjustTagsPos(Owner.ActiveInScene);
    }
}
