using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using QuietPieces.Game.Puzzle;

namespace QuietPieces.Content;

/// <summary>The outlines of all pieces: one atlas for the square cuts, and the four round cuts.</summary>
internal static class PuzzleShapes
{
    private const int Cells = 8;
    private const int CellSide = 512;

    /// <summary>The names of the bundles with the round outlines: each ends with the hash of what it holds.</summary>
    public static List<string> Add(Workshop shop)
    {
        var bundles = new List<string>();
        string letters = string.Concat(Enumerable.Range(0, Cells * Cells).Select(JigsawPictureInfo.LettersOf));
        shop.Add("ResArt/Image/Jigsaw/jigsawShapeMask.png", letters, Outlines);
        foreach (var cut in RoundCut.All)
        {
            var (atlas, list) = cut.Atlas();
            byte[] bundle = PictureFiles.Zip(("outlines.png", atlas), ("outlines.json", list));
            string name = $"{cut.Name}_{Convert.ToHexStringLower(MD5.HashData(bundle))[..8]}";
            shop.Add($"assetbundles/jigsaw/{name}", name, () => bundle);
            bundles.Add(name);
            byte[] info = cut.Info(name);
            shop.Add($"ScriptableObject/Jigsaw/{cut.Name}.json", Encoding.UTF8.GetString(info), () => info);
        }

        return bundles;
    }

    /// <summary>White is piece. Cells count from the bottom.</summary>
    private static byte[] Outlines()
    {
        using var pixels = new SKBitmap(new SKImageInfo(Cells * CellSide, Cells * CellSide, SKColorType.Gray8, SKAlphaType.Opaque));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear(SKColors.Black);
        using var white = Easel.Fill(SKColors.White);
        const float piece = CellSide / JigsawPictureInfo.MaskUvScaler, margin = (CellSide - piece) / 2;
        for (int cell = 0; cell < Cells * Cells; cell++)
        {
            using var path = PieceOutline.Piece(cell);
            canvas.Save();
            canvas.Translate(cell % Cells * CellSide + margin, (Cells - 1 - cell / Cells) * CellSide + margin);
            canvas.Scale(piece);
            canvas.DrawPath(path, white);
            canvas.Restore();
        }

        canvas.Flush();
        using var data = pixels.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}

/// <summary>Cells in rows whose shared sides are arcs, each bulging to a side of chance.</summary>
internal sealed class RoundCut
{
    private const float Design = 2048;
    private const float ArcHeight = 0.14f;
    private readonly List<Piece> _pieces = [];
    private readonly List<int[]> _touching = [];

    private RoundCut(int count, int rows, Func<int, float[]> bounds, Func<int, int, int, int> part)
    {
        Name = $"round{count}";
        var random = new CutRandom(count);
        var grid = new List<List<int>>();
        for (int row = 0; row < rows; row++)
        {
            float[] xs = bounds(row);
            grid.Add([]);
            for (int c = 0; c + 1 < xs.Length; c++)
            {
                grid[row].Add(_pieces.Count);
                bool border = row == 0 || row == rows - 1 || c == 0 || c + 2 == xs.Length;
                _pieces.Add(new Piece(xs[c], xs[c + 1], row / (float)rows, (row + 1) / (float)rows, border, part(row, c, xs.Length - 1)));
            }
        }

        for (int row = 0; row < rows; row++)
        {
            for (int c = 0; c + 1 < grid[row].Count; c++) Share(grid[row][c], grid[row][c + 1], vertical: true, _pieces[grid[row][c]].Right, _pieces[grid[row][c]].Top, _pieces[grid[row][c]].Bottom, random);
            if (row + 1 == rows) continue;
            foreach (int above in grid[row])
            {
                foreach (int below in grid[row + 1])
                {
                    float from = MathF.Max(_pieces[above].Left, _pieces[below].Left), to = MathF.Min(_pieces[above].Right, _pieces[below].Right);
                    if (to - from > 0.001f) Share(above, below, vertical: false, _pieces[above].Bottom, from, to, random);
                }
            }
        }
    }

    public static RoundCut[] All { get; } =
    [
        new(36, 6, _ => Even(6), (_, _, _) => 0),
        new(64, 8, _ => Even(8), (_, c, _) => c / 4),
        new(102, 12, row => row % 2 == 0 ? Even(8) : [0, .. Enumerable.Range(0, 8).Select(i => (i + 0.5f) / 8), 1], (row, c, cells) =>
        {
            // The middle cell of a row of nine goes to the left and to the right in turn.
            int left = cells == 8 ? 4 : row / 2 % 2 == 0 ? 5 : 4;
            return row / 6 * 2 + (c < left ? 0 : 1);
        }),
        new(144, 12, _ => Even(12), (row, c, _) => row / 6 * 2 + c / 6),
    ];

    public string Name { get; }

    /// <summary>For the print: outline in picture units, y down.</summary>
    public IEnumerable<SKPath> Paths() => _pieces.Select(p => p.Path());

    public byte[] Info(string atlas) => JsonSerializer.SerializeToUtf8Bytes(new
    {
        atlas,
        mainDesignSize = new[] { Design, Design },
        pieceInfo = _pieces.Select((p, id) =>
        {
            var box = Box(p);
            return new { id, flag = p.Border ? 1 : 0, fragment = p.Part, boundBox = new[] { box.Left, box.Bottom, box.Width, box.Height } };
        }),
        edges = _touching,
    });

    /// <summary>One white outline per piece that fills exactly its box, two empty pixels between them.</summary>
    public (byte[] Picture, byte[] List) Atlas()
    {
        const int widest = 4096, gap = 2;
        var places = new List<(int X, int Y, int Width, int Height)>();
        int x = gap, y = gap, row = 0, width = 0;
        foreach (var piece in _pieces)
        {
            var box = Box(piece);
            int w = (int)MathF.Round(box.Width), h = (int)MathF.Round(box.Height);
            if (x + w + gap > widest) (x, y, row) = (gap, y + row + gap, 0);
            places.Add((x, y, w, h));
            x += w + gap;
            row = Math.Max(row, h);
            width = Math.Max(width, x);
        }

        using var easel = new Easel(width, y + row + gap);
        using var white = Easel.Fill(SKColors.White);
        for (int i = 0; i < _pieces.Count; i++)
        {
            var box = Box(_pieces[i]);
            using var path = _pieces[i].Path();
            easel.Canvas.Save();
            easel.Canvas.ClipRect(new SKRect(places[i].X, places[i].Y, places[i].X + places[i].Width, places[i].Y + places[i].Height));
            easel.Canvas.Translate(places[i].X, places[i].Y);
            easel.Canvas.Scale(places[i].Width / box.Width, places[i].Height / box.Height);
            easel.Canvas.Translate(-box.Left, -box.Top);
            easel.Canvas.Scale(Design);
            easel.Canvas.DrawPath(path, white);
            easel.Canvas.Restore();
        }

        var list = places.Select((p, i) => new { name = $"piece_{i}", x = p.X, y = p.Y, width = p.Width, height = p.Height });
        return (easel.Png(), JsonSerializer.SerializeToUtf8Bytes(list));
    }

    private static float[] Even(int cells) => [.. Enumerable.Range(0, cells + 1).Select(i => i / (float)cells)];

    private static SKRect Box(Piece piece)
    {
        using var path = piece.Path();
        var b = path.TightBounds;
        return new SKRect(MathF.Round(b.Left * Design), MathF.Round(b.Top * Design), MathF.Round(b.Right * Design), MathF.Round(b.Bottom * Design));
    }

    private void Share(int first, int second, bool vertical, float at, float from, float to, CutRandom random)
    {
        _touching.Add([Math.Min(first, second), Math.Max(first, second)]);
        var arc = new Arc(vertical, at, from, to, (to - from) * ArcHeight * (random.Next(2) == 0 ? 1 : -1));
        _pieces[first].Arcs.Add(arc);
        _pieces[second].Arcs.Add(arc);
    }

    /// <summary>A shared side from one end to the other, and how far its middle stands to the right or down.</summary>
    private readonly record struct Arc(bool Vertical, float At, float From, float To, float Height);

    private sealed record Piece(float Left, float Right, float Top, float Bottom, bool Border, int Part)
    {
        public List<Arc> Arcs { get; } = [];

        public SKPath Path()
        {
            using var path = new SKPathBuilder();
            path.MoveTo(Left, Top);
            Side(path, false, Top, Left, Right, forwards: true);
            Side(path, true, Right, Top, Bottom, forwards: true);
            Side(path, false, Bottom, Left, Right, forwards: false);
            Side(path, true, Left, Top, Bottom, forwards: false);
            path.Close();
            return path.Detach();
        }

        private void Side(SKPathBuilder path, bool vertical, float at, float from, float to, bool forwards)
        {
            var arcs = Arcs.Where(a => a.Vertical == vertical && MathF.Abs(a.At - at) < 1e-4f).OrderBy(a => forwards ? a.From : -a.From);
            foreach (var arc in arcs)
            {
                float a = forwards ? arc.From : arc.To, b = forwards ? arc.To : arc.From, h = arc.Height * 4 / 3;
                if (vertical) path.CubicTo(at + h, a + (b - a) * 0.25f, at + h, a + (b - a) * 0.75f, at, b);
                else path.CubicTo(a + (b - a) * 0.25f, at + h, a + (b - a) * 0.75f, at + h, b, at);
            }

            float end = forwards ? to : from;
            if (vertical) path.LineTo(at, end);
            else path.LineTo(end, at);
        }
    }
}
