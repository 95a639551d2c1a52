namespace QuietPieces.Game.Play;

// The search for a place: rectangles go in, and one comes out.
public sealed partial class JigsawPreviewPopControl
{
    /// <summary>Of a piece: if more than this lies below it, nobody finds the rest.</summary>
    private const float Lost = 0.75f;

    /// <summary>What it costs to get smaller, to hide all of the part that is played, a piece, and one of the first. To cross the window costs 1.</summary>
    private const float SizeCounts = 3, PartCounts = 4, LostCounts = 10, FirstCounts = 1000;
    private const float Smaller = 0.9f;

    /// <summary>
    /// Where it lies well it stays. Else it goes where it hides least of the pieces and of the part that is played, and no further than it must. Where there is no such place it gets smaller.
    /// </summary>
    /// <param name="smallest">How small it may get, as a share of its own size.</param>
    /// <param name="first">Pieces that were just put down, or come home.</param>
    /// <param name="wayInside">The nearest way to a wanted one that leads out of no edge.</param>
    internal static Rect FindPlace(Rect own, float smallest, IEnumerable<Rect> loose, Rect[] first, Rect part, float windowWidth, Func<Rect, Vector2, Vector2> wayInside)
    {
        Rect[] pieces = [.. loose, .. first];
        return Array.Exists(pieces, piece => IsLost(piece, own)) ? Places(own, smallest, pieces, wayInside).MinBy(Cost) : own;

        float Cost(Rect card) => Vector2.Distance(card.Center, own.Center) / windowWidth + SizeCounts * (1 - card.Height / own.Height)
            + PartCounts * Hidden(part, card) + FirstCounts * first.Sum(piece => Hidden(piece, card)) + pieces.Sum(piece => IsLost(piece, card) ? LostCounts : Hidden(piece, card));
    }

    /// <summary>Where it is, and beside each piece; the same for smaller sizes.</summary>
    private static IEnumerable<Rect> Places(Rect own, float smallest, Rect[] pieces, Func<Rect, Vector2, Vector2> wayInside)
    {
        for (float ratio = 1; ; ratio = MathF.Max(smallest, ratio * Smaller))
        {
            var half = own.Size * ratio / 2;
            Rect card = Rect.FromCorners(own.Center - half, own.Center + half), grown = card.Grow(Cross);
            yield return card;
            foreach (var piece in pieces)
            {
                foreach (var way in new Vector2[] { new(piece.X - grown.Right, 0), new(piece.Right - grown.X, 0), new(0, piece.Y - grown.Top), new(0, piece.Top - grown.Y) })
                {
                    yield return Moved(card, wayInside(grown, way));
                }
            }

            if (ratio <= smallest) yield break;
        }
    }

    private static Rect Moved(Rect rect, Vector2 way) => rect with { X = rect.X + way.X, Y = rect.Y + way.Y };

    private static bool IsLost(Rect piece, Rect card) => Hidden(piece, card) > Lost;

    /// <summary>How much of it lies below the card.</summary>
    private static float Hidden(Rect piece, Rect card)
    {
        var both = card.Intersect(piece);
        return piece.Width * piece.Height is > 0 and var all ? both.Width * both.Height / all : 0;
    }
}
