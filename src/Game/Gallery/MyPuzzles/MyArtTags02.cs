namespace QuietPieces.Game.Gallery;

/// <summary>Spread evenly over the width of the screen. They stay where they are.</summary>
public sealed class MyArtTags02 : MyArtTags
{
    private float Slot => MathF.Round(_Global.CanvasWidth / _categories.Count);

    protected override void ResetItemPosition(bool animation, bool isInit)
    {
        if (!isInit) return;
        foreach (var (i, tag) in _categories.Index()) MoveItem(tag, (i + 0.5f) * Slot - WidthOf(tag) / 2, animation);
    }

    protected override void AdjustTagsPos(bool animation)
    {
        if (_categories.Count == 0) return;
        int chosen = Math.Max(0, _categories.ToList().FindIndex(static tag => tag.Selected));
        Move(_selectedBar, (chosen + 0.5f) * Slot, _categories[chosen].TagSmallTextWidth, animation);
    }
}
