namespace QuietPieces.Story;

/// <summary>What a person says. A long line gets smaller instead of leaving its box.</summary>
public sealed class DialogText : Label
{
    public void FlashIsBestFit() => SmallestSize = PreferredHeight > Transform.Rect.Height ? Tokens.SmallestText : 0;
}
