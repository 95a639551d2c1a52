namespace QuietPieces.Game.Gallery;

/// <summary>From the left, one behind the other; a long row scrolls.</summary>
public sealed class MyArtTags01 : MyArtTags
{
    public const float ItemInterval = 72;

    private static float StartOffset => _Global.IsPad ? 60 : 40;

    protected override void ResetItemPosition(bool animation, bool isInit)
    {
        foreach (var (tag, x) in Places()) MoveItem(tag, x, animation);
    }

    protected override void AdjustTagsPos(bool animation)
    {
        foreach (var (tag, x) in Places())
        {
            if (tag.Selected) Move(_selectedBar, x, WidthOf(tag), animation);
        }
    }

    protected override void ResetContentSize()
    {
        float width = _categories.Sum(WidthOf) + ItemInterval * (_categories.Count - 1) + 2 * StartOffset;
        _content.SizeDelta = _content.SizeDelta with { X = width };
    }

    private IEnumerable<(MyArtTagVm Tag, float X)> Places()
    {
        float x = StartOffset;
        foreach (var tag in _categories)
        {
            yield return (tag, x);
            x += WidthOf(tag) + ItemInterval;
        }
    }
}
