namespace QuietPieces.Game.Home;

/// <summary>The names above a wall of thumbnails. The chosen one is larger, with a line as wide as itself.</summary>
public sealed class Today46 : BaseTodayScrollTag
{
    [Setting] public VHScrollRect _scrollRect = null!;

    protected override float StartOffset => _Global.IsPad ? 60 : 40;

    protected override float Interval => 72;

    public void ChangeScrollParent(ScrollRectFaster scroll) => _scrollRect.parentScroll = scroll;

    protected override string GetItemPath() => "Prefab/uGUI/today/TodayPage2/46/46Item";

    protected override float MarkWidth(TodayTagVm tag) => tag.TagBigTextWidth;
}

public sealed class Item46 : BaseTagItem
{
    private const float Seconds = 0.3f;

    protected override void Selected(TodayTagVm vm, bool selected)
    {
        if (MgrFont.Load(selected ? 900 : 800) is { } font) _text.Font = font;
        Tween.Kill(_text);
        _text.FontSizeTo(selected ? 52 : 40, Seconds);
        _text.FadeTo(selected ? 1 : 0.5f, Seconds).Ease(Ease.OutCubic);
        Transform.SetSizeDeltaX(vm.TextWidth);
    }
}
