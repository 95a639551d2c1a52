using System.Runtime.CompilerServices;

namespace QuietPieces.Game.Puzzle;

/// <summary>Cuts the picture into cardboard: each piece with its light rim at the top left and its dark one at the bottom right.</summary>
internal sealed class PieceSheetBaker(PixelBuffer picture, IJigsawShapeInfo shape)
{
    private const int LargestPiece = 338;
    private const int LargestSide = 2048;
    private const int Gap = 2;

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
        Piece[] pieces = [.. Enumerable.Range(0, shape.PieceCount).Select(Plan)];
        var cuts = new Dictionary<CutKey, Cut>();
        // The picture is scaled while the outlines are worked out.
        var scaling = Task.Run(() => Resampling.ToSquare(picture, _side));
        using (var outlines = new PieceOutlines(shape))
        {
            foreach (var piece in pieces)
            {
                if (!cuts.ContainsKey(piece.Key)) cuts[piece.Key] = new Cut(outlines.Read(piece.Id), piece);
            }
        }

        Parallel.ForEach(cuts.Values, static cut => cut.Work());
        foreach (var piece in pieces) piece.Cut = cuts[piece.Key];
        var (width, height) = Place(pieces, [.. cuts.Values]);
        var sheet = new PixelBuffer(width, height);
        using (_picture = scaling.Result)
        {
            Parallel.ForEach(pieces, piece => Draw(piece, sheet));
        }

        Parallel.ForEach(cuts.Values, cut => cut.Draw(sheet));
        var size = new Vector2(width, height);
        Rect ToUv(Vector2 place, Vector2 extent) => new(place.X / size.X, 1 - (place.Y + extent.Y) / size.Y, extent.X / size.X, extent.Y / size.Y);
        return new PieceSheet(
            sheet.ToTexture(),
            [.. pieces.Select(p => ToUv(p.At + p.Inset, p.Quad))],
            [.. Enum.GetValues<PieceShape>().Select(kind => pieces.Select(p => ToUv(p.Cut.ShapeAt[(int)kind], p.Cut.SizeOf(kind))).ToArray())],
            [.. pieces.Select(static p => p.Cut.Cover)],
            rows > 0 ? 1 / JigsawPictureInfo.MaskUvScaler : 1);
    }

    private Piece Plan(int id)
    {
        Vector2 aim = shape.GetAimPos(id) * _side, quad = shape.GetPanelSize(id) * _side, first = new(aim.X - quad.X / 2, -aim.Y - quad.Y / 2);
        int left = (int)MathF.Floor(first.X), top = (int)MathF.Floor(first.Y);
        return new Piece
        {
            Id = id,
            Left = left,
            Top = top,
            Width = (int)MathF.Ceiling(first.X + quad.X) - left,
            Height = (int)MathF.Ceiling(first.Y + quad.Y) - top,
            Quad = quad,
            Inset = first - new Vector2(left, top),
            Cell = shape.GetColliderSize(id).X * _side,
            Outline = shape.GetMaskUV(id),
        };
    }

    /// <summary>Rows of pieces, then rows of shapes.</summary>
    private static (int Width, int Height) Place(Piece[] pieces, Cut[] cuts)
    {
        double area = pieces.Sum(static p => (double)(p.Width + Gap) * (p.Height + Gap));
        int width = Math.Max((int)Math.Ceiling(Math.Sqrt(area)), pieces.Max(static p => p.Width) + Gap), x = 0, y = 0, row = 0;
        // Equal pieces fill their rows exactly.
        int across = width / (pieces[0].Width + Gap) * (pieces[0].Width + Gap);
        if (Array.TrueForAll(pieces, p => p.Width == pieces[0].Width) && across * (double)across >= area) width = across;
        Vector2 Next(int w, int h)
        {
            if (x + w + Gap > width)
            {
                (x, y) = (0, y + row);
                row = 0;
            }

            var at = new Vector2(x + Gap / 2, y + Gap / 2);
            x += w + Gap;
            row = Math.Max(row, h + Gap);
            return at;
        }

        foreach (var piece in pieces) piece.At = Next(piece.Width, piece.Height);
        foreach (var kind in Enum.GetValues<PieceShape>())
        {
            foreach (var cut in cuts)
            {
                var size = cut.SizeOf(kind);
                cut.ShapeAt[(int)kind] = Next((int)size.X, (int)size.Y);
            }
        }

        return (width, y + row);
    }

    private void Draw(Piece piece, PixelBuffer sheet)
    {
        var cut = piece.Cut;
        for (int y = 0; y < piece.Height; y++)
        {
            // Tabs of the border reach outside the picture: its edge is repeated there.
            var from = _picture.Row(Math.Clamp(piece.Top + y, 0, _side - 1));
            var to = sheet.Row((int)piece.At.Y + y)[(int)piece.At.X..];
            for (int x = 0; x < piece.Width; x++)
            {
                int i = y * piece.Width + x, alpha = cut.Alpha[i];
                if (alpha == 0) continue;
                var color = from[Math.Clamp(piece.Left + x, 0, _side - 1)];
                int light = cut.Light[i], dark = 255 - cut.Dark[i];
                to[x] = new(Shade(color.R, light, dark, alpha), Shade(color.G, light, dark, alpha), Shade(color.B, light, dark, alpha), (byte)alpha);
            }
        }
    }

    private static byte Shade(int value, int light, int dark, int alpha) => (byte)((value + (255 - value) * light / 255) * dark / 255 * alpha / 255);

    private readonly record struct CutKey(Rect Outline, int Width, int Height, int InsetX, int InsetY);

    private sealed class Piece
    {
        public required int Id { get; init; }

        /// <summary>The pixels of the picture that it needs.</summary>
        public required int Left { get; init; }

        public required int Top { get; init; }

        public required int Width { get; init; }

        public required int Height { get; init; }

        /// <summary>Its quad, and where it begins within those pixels.</summary>
        public required Vector2 Quad { get; init; }

        public required Vector2 Inset { get; init; }

        public required float Cell { get; init; }

        public required Rect Outline { get; init; }

        public Vector2 At { get; set; }

        public Cut Cut { get; set; } = null!;

        public CutKey Key => new(Outline, Width, Height, (int)MathF.Round(Inset.X * 64), (int)MathF.Round(Inset.Y * 64));
    }

    /// <summary>An outline in the pixels of the sheet, with what it does to the picture on it.</summary>
    private sealed class Cut(Coverage outline, Piece piece)
    {
        private readonly Coverage[] _shapes = new Coverage[3];

        public byte[] Alpha { get; } = new byte[piece.Width * piece.Height];

        public byte[] Light { get; } = new byte[piece.Width * piece.Height];

        public byte[] Dark { get; } = new byte[piece.Width * piece.Height];

        public byte[] Cover { get; } = new byte[PieceSheet.CoverSide * PieceSheet.CoverSide];

        public Vector2[] ShapeAt { get; } = new Vector2[3];

        /// <summary>Light and shadow forgive a coarser shape.</summary>
        public Vector2 SizeOf(PieceShape kind)
        {
            var size = piece.Quad * (kind == PieceShape.Soft ? PieceSheet.SoftGrowth / 4 : 0.5f);
            return new(MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
        }

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public void Work()
        {
            var perPixel = new Vector2(outline.Width, outline.Height) / piece.Quad;
            var own = Resampling.ToSize(outline, piece.Width, piece.Height, -piece.Inset * perPixel, new Vector2(piece.Width, piece.Height) * perPixel);
            // The rims are what a copy of the piece leaves free that is moved away from the light, or towards it.
            float rim = piece.Cell * RimWidth;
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
            var cover = Resampling.ToSize(outline, PieceSheet.CoverSide, PieceSheet.CoverSide, default, new(outline.Width, outline.Height));
            for (int i = 0; i < Cover.Length; i++) Cover[i] = ToByte(cover.Values[i]);
        }

        public void Draw(PixelBuffer sheet)
        {
            for (int kind = 0; kind < _shapes.Length; kind++)
            {
                var shape = _shapes[kind];
                for (int y = 0; y < shape.Height; y++)
                {
                    var to = sheet.Row((int)ShapeAt[kind].Y + y)[(int)ShapeAt[kind].X..];
                    for (int x = 0; x < shape.Width; x++)
                    {
                        byte alpha = ToByte(shape.Values[y * shape.Width + x]);
                        to[x] = new(alpha, alpha, alpha, alpha);
                    }
                }
            }
        }

        private static byte ToByte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + 0.5f);

        private Coverage Shape(PieceShape kind)
        {
            var size = SizeOf(kind);
            float growth = kind == PieceShape.Soft ? PieceSheet.SoftGrowth : 1;
            var whole = new Vector2(outline.Width, outline.Height);
            var shape = Resampling.ToSize(outline, (int)size.X, (int)size.Y, whole * (1 - growth) / 2, whole * growth);
            if (kind == PieceShape.Outline) return Edge(shape, piece.Cell / 2 * OutlineWidth);
            if (kind == PieceShape.Soft)
            {
                int blur = Math.Max(1, (int)MathF.Round(piece.Cell / 4 * ShadowBlur));
                return Blur(Blur(shape, blur), blur);
            }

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
