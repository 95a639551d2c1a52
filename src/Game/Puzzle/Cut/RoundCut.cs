using SkiaSharp;

namespace QuietPieces.Game.Puzzle;

/// <summary>Cells in rows whose shared sides are arcs, each bulging to a side of chance.</summary>
internal sealed class RoundCut
{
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
            for (int c = 0; c + 1 < grid[row].Count; c++)
            {
                var left = _pieces[grid[row][c]];
                Share(grid[row][c], grid[row][c + 1], vertical: true, left.Right, left.Top, left.Bottom, random);
            }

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

    public IReadOnlyList<Piece> Pieces => _pieces;

    /// <summary>Pairs of pieces with a common side.</summary>
    public IReadOnlyList<int[]> Touching => _touching;

    /// <summary>All outlines, in picture units with y down.</summary>
    public IEnumerable<SKPath> Paths() => _pieces.Select(p => p.Path());

    /// <summary>The cuts between the pieces, each once.</summary>
    public SKPath Cuts()
    {
        using var path = new SKPathBuilder();
        foreach (var arc in _pieces.SelectMany(static p => p.Arcs).Distinct())
        {
            float h = arc.Height * 4 / 3, a = arc.From, b = arc.To;
            path.MoveTo(arc.Vertical ? arc.At : a, arc.Vertical ? a : arc.At);
            if (arc.Vertical) path.CubicTo(arc.At + h, a + (b - a) * 0.25f, arc.At + h, a + (b - a) * 0.75f, arc.At, b);
            else path.CubicTo(a + (b - a) * 0.25f, arc.At + h, a + (b - a) * 0.75f, arc.At + h, b, arc.At);
        }

        return path.Detach();
    }

    private static float[] Even(int cells) => [.. Enumerable.Range(0, cells + 1).Select(i => i / (float)cells)];

    private void Share(int first, int second, bool vertical, float at, float from, float to, CutRandom random)
    {
        _touching.Add([Math.Min(first, second), Math.Max(first, second)]);
        var arc = new Arc(vertical, at, from, to, (to - from) * ArcHeight * (random.Next(2) == 0 ? 1 : -1));
        _pieces[first].Arcs.Add(arc);
        _pieces[second].Arcs.Add(arc);
    }

    /// <summary>A shared side from one end to the other, and how far its middle stands to the right or down.</summary>
    internal readonly record struct Arc(bool Vertical, float At, float From, float To, float Height);

    internal sealed record Piece(float Left, float Right, float Top, float Bottom, bool Border, int Part)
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
