using System.Runtime.CompilerServices;

namespace QuietPieces.Game.Puzzle;

/// <summary>Cuts the picture into cardboard: each piece with its light rim at the top left and its dark one at the bottom right.</summary>
internal sealed class PieceSheetBaker(PixelBuffer picture, IJigsawShapeInfo shape)
{
    private const int LargestPiece = 338;
    private const int LargestSide = 2048;

    /// <summary>Shares of a piece's width.</summary>
    private const float RimWidth = 0.026f, OutlineWidth = 0.022f, ShadowBlur = 0.05f;

    private const float RimLight = 0.52f, RimDark = 0.42f;

    private int _side;
    private PixelBuffer _picture = null!;

    public PieceSheet Bake()
    {
        int rows = JigsawUtility.GetRowCount(shape.Difficulty);
        // A whole number of pixels for each piece: then all pieces with the same edges share one outline.
        _side = rows > 0 ? Math.Min(LargestPiece, LargestSide / rows) * rows : LargestSide;
        // The picture is scaled while the outlines are worked out.
        var scaling = Task.Run(() => Resampling.ToSquare(picture, _side));
        var pieces = new Piece[shape.PieceCount];
        var known = new Dictionary<Rect, Coverage>();
        var cuts = new Dictionary<CutKey, Cut>();
        using (var outlines = new PieceOutlines(shape))
        {
            for (int id = 0; id < pieces.Length; id++)
            {
                var at = shape.GetMaskUV(id);
                if (!known.TryGetValue(at, out var outline)) known[at] = outline = outlines.Read(id);
                var piece = pieces[id] = Plan(id, outline.Bounds());
                if (!cuts.TryGetValue(piece.Key, out var cut)) cuts[piece.Key] = cut = new Cut(outline, piece);
                piece.Cut = cut;
            }
        }

        Parallel.ForEach(cuts.Values, static cut => cut.Work());
        var (width, height) = SheetSpot.Place([.. pieces.Select(static p => p.Spot), .. cuts.Values.SelectMany(static c => c.Spots)]);
        var sheet = new PixelBuffer(width, height);
        using (_picture = scaling.Result)
        {
            Parallel.ForEach(pieces, piece => Draw(piece, sheet));
        }

        Parallel.ForEach(cuts.Values, cut => cut.Draw(sheet));
        var size = new Vector2(width, height);
        return new PieceSheet(
            sheet.ToTexture(),
            [.. pieces.Select(p => p.Spot.In(size))],
            [.. Enum.GetValues<PieceShape>().Select(kind => pieces.Select(p => p.Cut.Spots[(int)kind].In(size)).ToArray())],
            [.. pieces.Select(static p => p.Cut.Cover)],
            rows > 0 ? 1 / JigsawPictureInfo.MaskUvScaler : 1);
    }

    /// <summary>The pixels of the picture that a piece needs: whole ones, so its quad begins somewhere within one.</summary>
    private Piece Plan(int id, Rect outline)
    {
        Vector2 aim = shape.GetAimPos(id) * _side, quad = shape.GetPanelSize(id) * _side, first = new(aim.X - quad.X / 2, -aim.Y - quad.Y / 2);
        var begin = new Vector2(MathF.Floor(first.X), MathF.Floor(first.Y));
        var spot = SheetSpot.Around(outline, quad, first - begin, 0);
        return new Piece
        {
            Left = (int)begin.X + spot.Left,
            Top = (int)begin.Y + spot.Top,
            Spot = spot,
            Cell = shape.GetColliderSize(id).X * _side,
            Outline = shape.GetMaskUV(id),
        };
    }

    private void Draw(Piece piece, PixelBuffer sheet)
    {
        var (cut, spot) = (piece.Cut, piece.Spot);
        for (int y = 0; y < spot.Height; y++)
        {
            // Tabs of the border reach outside the picture: its edge is repeated there.
            var from = _picture.Row(Math.Clamp(piece.Top + y, 0, _side - 1));
            var to = sheet.Row(spot.Y + y)[spot.X..];
            for (int x = 0; x < spot.Width; x++)
            {
                int i = y * spot.Width + x, alpha = cut.Alpha[i];
                if (alpha == 0) continue;
                var color = from[Math.Clamp(piece.Left + x, 0, _side - 1)];
                int light = cut.Light[i], dark = 255 - cut.Dark[i];
                to[x] = new(Shade(color.R, light, dark, alpha), Shade(color.G, light, dark, alpha), Shade(color.B, light, dark, alpha), (byte)alpha);
            }
        }
    }

    private static byte Shade(int value, int light, int dark, int alpha) => (byte)((value + (255 - value) * light / 255) * dark / 255 * alpha / 255);

    private readonly record struct CutKey(Rect Outline, int Left, int Top, int Width, int Height, int InsetX, int InsetY);

    private sealed class Piece
    {
        /// <summary>Where the spot begins in the picture.</summary>
        public required int Left { get; init; }

        public required int Top { get; init; }

        public required SheetSpot Spot { get; init; }

        public required float Cell { get; init; }

        public required Rect Outline { get; init; }

        public Cut Cut { get; set; } = null!;

        public CutKey Key => new(Outline, Spot.Left, Spot.Top, Spot.Width, Spot.Height, (int)MathF.Round(Spot.Inset.X * 64), (int)MathF.Round(Spot.Inset.Y * 64));
    }

    /// <summary>An outline in the pixels of the sheet, with what it does to the picture on it.</summary>
    private sealed class Cut
    {
        private readonly Coverage _outline;
        private readonly SheetSpot _spot;
        private readonly float _cell;
        private readonly int _blur;
        private readonly Coverage[] _shapes = new Coverage[3];

        public Cut(Coverage outline, Piece piece)
        {
            (_outline, _spot, _cell) = (outline, piece.Spot, piece.Cell);
            _blur = Math.Max(1, (int)MathF.Round(_cell / 4 * ShadowBlur));
            Alpha = new byte[_spot.Width * _spot.Height];
            Light = new byte[Alpha.Length];
            Dark = new byte[Alpha.Length];
            Spots = [.. Enum.GetValues<PieceShape>().Select(Plan)];
        }

        public byte[] Alpha { get; }

        public byte[] Light { get; }

        public byte[] Dark { get; }

        public byte[] Cover { get; } = new byte[PieceSheet.CoverSide * PieceSheet.CoverSide];

        /// <summary>One for each <see cref="PieceShape"/>.</summary>
        public SheetSpot[] Spots { get; }

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public void Work()
        {
            var own = Scaled(_spot, 1);
            // The rims are what a copy of the piece leaves free that is moved away from the light, or towards it.
            float rim = _cell * RimWidth;
            Coverage lit = own.Moved(rim, rim / 2), shaded = own.Moved(-rim, -rim / 2);
            for (int i = 0; i < Alpha.Length; i++)
            {
                float here = own.Values[i];
                if (here <= 0) continue;
                // Twice as strong: two neighbours then leave no gap between them.
                float full = MathF.Min(1, here * 2);
                Alpha[i] = ToByte(full);
                Light[i] = ToByte(RimLight * (full - lit.Values[i]));
                Dark[i] = ToByte(RimDark * (full - shaded.Values[i]));
            }

            foreach (var kind in Enum.GetValues<PieceShape>()) _shapes[(int)kind] = Shape(kind);
            var cover = Resampling.ToSize(_outline, PieceSheet.CoverSide, PieceSheet.CoverSide, default, new(_outline.Width, _outline.Height));
            for (int i = 0; i < Cover.Length; i++) Cover[i] = ToByte(cover.Values[i]);
        }

        public void Draw(PixelBuffer sheet)
        {
            for (int kind = 0; kind < _shapes.Length; kind++)
            {
                var (shape, spot) = (_shapes[kind], Spots[kind]);
                for (int y = 0; y < shape.Height; y++)
                {
                    var to = sheet.Row(spot.Y + y)[spot.X..];
                    for (int x = 0; x < shape.Width; x++)
                    {
                        byte alpha = ToByte(shape.Values[y * shape.Width + x]);
                        to[x] = new(alpha, alpha, alpha, alpha);
                    }
                }
            }
        }

        private static float Growth(PieceShape kind) => kind == PieceShape.Soft ? PieceSheet.SoftGrowth : 1;

        /// <summary>Light and shadow forgive a coarser shape.</summary>
        private SheetSpot Plan(PieceShape kind)
        {
            float growth = Growth(kind);
            Vector2 size = _spot.Quad * (kind == PieceShape.Soft ? growth / 4 : 0.5f), whole = new(MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
            var covered = _outline.Bounds();
            var middle = new Vector2(0.5f);
            return SheetSpot.Around(Rect.FromCorners((covered.Min - middle) / growth + middle, (covered.Max - middle) / growth + middle), whole, default, kind == PieceShape.Soft ? _blur * 2 : 0);
        }

        /// <summary>The outline in the pixels of a spot, whose quad may be larger than that of the outline.</summary>
        private Coverage Scaled(SheetSpot spot, float growth)
        {
            Vector2 whole = new(_outline.Width, _outline.Height), step = whole * growth / spot.Quad;
            return Resampling.ToSize(_outline, spot.Width, spot.Height, whole * (1 - growth) / 2 + (new Vector2(spot.Left, spot.Top) - spot.Inset) * step, new Vector2(spot.Width, spot.Height) * step);
        }

        private static byte ToByte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + 0.5f);

        private Coverage Shape(PieceShape kind)
        {
            var shape = Scaled(Spots[(int)kind], Growth(kind));
            if (kind == PieceShape.Outline) return Edge(shape, _cell / 2 * OutlineWidth);
            if (kind == PieceShape.Soft) return Blur(Blur(shape, _blur), _blur);
            for (int i = 0; i < shape.Values.Length; i++) shape.Values[i] = MathF.Min(1, shape.Values[i] * 2);
            return shape;
        }

        /// <summary>What lies within this distance of the border, inside.</summary>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        private static Coverage Edge(Coverage shape, float width)
        {
            width = MathF.Max(1, width);
            Span<Vector2> around = stackalloc Vector2[8];
            for (int k = 0; k < around.Length; k++) around[k] = new Vector2(MathF.Cos(k * MathF.PI / 4), MathF.Sin(k * MathF.PI / 4)) * width;
            var edge = new Coverage(shape.Width, shape.Height);
            for (int i = 0; i < edge.Values.Length; i++)
            {
                float here = MathF.Min(1, shape.Values[i] * 2), least = 1;
                if (here <= 0) continue;
                float x = i % shape.Width, y = i / shape.Width;
                foreach (var way in around) least = MathF.Min(least, shape.At(x + way.X, y + way.Y));

                edge.Values[i] = here * (1 - least);
            }

            return edge;
        }

        private static Coverage Blur(Coverage shape, int reach)
        {
            var across = new Coverage(shape.Width, shape.Height);
            var done = new Coverage(shape.Width, shape.Height);
            Run(shape, across, shape.Width, shape.Height, 1, shape.Width, reach);
            Run(across, done, shape.Height, shape.Width, shape.Width, 1, reach);
            return done;
        }

        private static void Run(Coverage from, Coverage to, int length, int lines, int step, int nextLine, int reach)
        {
            for (int line = 0; line < lines; line++)
            {
                float sum = 0;
                for (int i = -reach; i < length; i++)
                {
                    if (i + reach < length) sum += from.Values[line * nextLine + (i + reach) * step];
                    if (i - reach - 1 >= 0) sum -= from.Values[line * nextLine + (i - reach - 1) * step];
                    if (i >= 0) to.Values[line * nextLine + i * step] = sum / (2 * reach + 1);
                }
            }
        }
    }
}
