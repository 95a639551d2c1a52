using System.Collections.Concurrent;

namespace QuietPieces.Game.Puzzle;

/// <summary>Cuts the picture into cardboard: each piece with its light rim at the top left and its dark one at the bottom right.</summary>
internal sealed class PieceSheetBaker(PixelBuffer picture, IJigsawShapeInfo shape, Lazy<PieceOutlines>? ahead = null)
{
    private const int LargestPiece = 338;
    private const int LargestSide = 2048;

    private int _side;

    public PieceSheet Bake()
    {
        int rows = JigsawUtility.GetRowCount(shape.Difficulty);
        // A whole number of pixels for each piece: then all pieces with the same edges share one outline.
        _side = rows > 0 ? Math.Min(LargestPiece, LargestSide / rows) * rows : LargestSide;
        // The picture is scaled while the outlines are read.
        var scaling = Task.Run(() => Resampling.ToSquare(picture, _side));
        var cutOf = new PieceCut[shape.PieceCount];
        var pieces = new PiecePlace[cutOf.Length];
        var cuts = Plan(cutOf, pieces);
        var (width, height) = SheetSpot.Place([.. pieces.Select(static p => p.Spot), .. cuts.SelectMany(static c => c.Shapes)]);
        var sheet = new PixelBuffer(width, height);
        using (var scaled = scaling.GetAwaiter().GetResult())
        {
            // The largest first: what comes after them finds room enough.
            // Threads come and go during the work, so they leave their cutters behind: on a stack, because a bag would keep them until its finalizer ran.
            var inTurn = Partitioner.Create(cuts.OrderByDescending(static c => c.Spot.Width * c.Spot.Height), EnumerablePartitionerOptions.NoBuffering);
            var idle = new ConcurrentStack<PieceCutter>();
            Parallel.ForEach(inTurn, () => idle.TryPop(out var cutter) ? cutter : new PieceCutter(scaled, sheet), static (cut, _, cutter) => cutter.Draw(cut), idle.Push);
        }

        var size = new Vector2(width, height);
        return new PieceSheet(
            sheet.ToTexture(),
            [.. pieces.Select(p => p.Spot.In(size))],
            [.. Enum.GetValues<PieceShape>().Select(kind => cutOf.Select(c => c.Shapes[(int)kind].In(size)).ToArray())],
            [.. cutOf.Select(static c => c.Cover)],
            rows > 0 ? 1 / JigsawPictureInfo.MaskUvScaler : 1);
    }

    /// <summary>Pieces with the same outline on the same part of a pixel are one cut.</summary>
    private PieceCut[] Plan(PieceCut[] cutOf, PiecePlace[] pieces)
    {
        var known = new Dictionary<Rect, OutlinePicture>();
        var cuts = new Dictionary<CutKey, PieceCut>();
        using var outlines = ahead?.Value ?? new PieceOutlines(shape);
        for (int id = 0; id < pieces.Length; id++)
        {
            var at = shape.GetMaskUV(id);
            if (!known.TryGetValue(at, out var outline)) known[at] = outline = outlines.Read(id);
            var (spot, _, _) = pieces[id] = Plan(id, outline.Bounds);
            var key = new CutKey(at, spot.Left, spot.Top, spot.Width, spot.Height, (int)MathF.Round(spot.Inset.X * 64), (int)MathF.Round(spot.Inset.Y * 64));
            if (!cuts.TryGetValue(key, out var cut)) cuts[key] = cut = new PieceCut(outline, spot, shape.GetColliderSize(id).X * _side);
            cut.Pieces.Add(pieces[id]);
            cutOf[id] = cut;
        }

        return [.. cuts.Values];
    }

    /// <summary>The pixels of the picture that a piece needs: whole ones, so its quad begins somewhere within one.</summary>
    private PiecePlace Plan(int id, Rect outline)
    {
        Vector2 aim = shape.GetAimPos(id) * _side, quad = shape.GetPanelSize(id) * _side, first = new(aim.X - quad.X / 2, -aim.Y - quad.Y / 2);
        var begin = new Vector2(MathF.Floor(first.X), MathF.Floor(first.Y));
        var spot = SheetSpot.Around(outline, quad, first - begin, 0);
        return new PiecePlace(spot, (int)begin.X + spot.Left, (int)begin.Y + spot.Top);
    }

    private readonly record struct CutKey(Rect Outline, int Left, int Top, int Width, int Height, int InsetX, int InsetY);
}
