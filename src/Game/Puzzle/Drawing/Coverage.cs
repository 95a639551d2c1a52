using System.Runtime.CompilerServices;

namespace QuietPieces.Game.Puzzle;

/// <summary>How much of each pixel belongs to a piece: a small picture of 0 to 1, the top row first. Its room is used again for the next one.</summary>
internal sealed class Coverage
{
    private float[] _values = [];

    public int Width { get; private set; }

    public int Height { get; private set; }

    public Span<float> Values => _values.AsSpan(0, Width * Height);

    public Span<float> Row(int y) => _values.AsSpan(y * Width, Width);

    /// <summary>What it holds then is left over from before.</summary>
    public void Resize(int width, int height)
    {
        (Width, Height) = (width, height);
        if (_values.Length < width * height) _values = new float[width * height];
    }

    /// <summary>A row of the mean of two copies: one moved to the lower right by so much, one by half of it.</summary>
    public void Moved(int y, float by, Span<float> to)
    {
        to.Clear();
        AddMoved(y, by, to);
        AddMoved(y, by / 2, to);
    }

    /// <summary>What lies within this distance of the border, inside. Needs room for a copy.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Edge(Coverage to, Coverage wide, float width)
    {
        // With nothing around it, no neighbour has to be looked for.
        int around = (int)MathF.Ceiling(width) + 1;
        wide.Resize(Width + 2 * around, Height + 2 * around);
        wide.Values.Clear();
        for (int y = 0; y < Height; y++) Row(y).CopyTo(wide.Row(y + around)[around..]);
        to.Resize(Width, Height);
        to.Values.Fill(1);
        for (int k = 0; k < 8; k++)
        {
            float x = MathF.Cos(k * MathF.PI / 4) * width, y = MathF.Sin(k * MathF.PI / 4) * width;
            int left = (int)MathF.Floor(x), top = (int)MathF.Floor(y);
            var mix = new Mix(x - left, y - top, 1);
            for (int row = 0; row < Height; row++) mix.Least(wide.Row(row + around + top)[(around + left)..], wide.Row(row + around + top + 1)[(around + left)..], to.Row(row));
        }

        Span<float> edge = to.Values, own = Values;
        for (int i = 0; i < edge.Length; i++) edge[i] = MathF.Min(1, own[i] * 2) * (1 - edge[i]);
    }

    /// <summary>In both directions, by way of another one.</summary>
    public void Blur(Coverage between, int reach)
    {
        between.Resize(Width, Height);
        Run(Values, between.Values, Width, Height, 1, Width, reach);
        Run(between.Values, Values, Height, Width, Width, 1, reach);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Run(ReadOnlySpan<float> from, Span<float> to, int length, int lines, int step, int nextLine, int reach)
    {
        for (int line = 0; line < lines; line++)
        {
            float sum = 0;
            for (int i = -reach; i < length; i++)
            {
                if (i + reach < length) sum += from[line * nextLine + (i + reach) * step];
                if (i - reach - 1 >= 0) sum -= from[line * nextLine + (i - reach - 1) * step];
                if (i >= 0) to[line * nextLine + i * step] = sum / (2 * reach + 1);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void AddMoved(int y, float by, Span<float> to)
    {
        int whole = (int)MathF.Floor(-by), first = Math.Max(0, -whole), count = Math.Min(Width, Width - whole - 1) - first;
        if (y < -whole || y >= Height - whole - 1 || count <= 0) return;
        new Mix(-by - whole, -by - whole, 0.5f).Add(Row(y + whole)[(first + whole)..], Row(y + whole + 1)[(first + whole)..], to.Slice(first, count));
    }

    /// <summary>A place between four pixels. Those of a row all have the same weights.</summary>
    private readonly struct Mix(float x, float y, float strength)
    {
        private readonly float _a = (1 - x) * (1 - y) * strength, _b = x * (1 - y) * strength, _c = (1 - x) * y * strength, _d = x * y * strength;

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public void Add(ReadOnlySpan<float> above, ReadOnlySpan<float> below, Span<float> to)
        {
            int i = 0;
            for (; i <= to.Length - Vector<float>.Count; i += Vector<float>.Count) (new Vector<float>(to[i..]) + At(above, below, i)).CopyTo(to[i..]);
            for (; i < to.Length; i++) to[i] += One(above, below, i);
        }

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public void Least(ReadOnlySpan<float> above, ReadOnlySpan<float> below, Span<float> to)
        {
            int i = 0;
            for (; i <= to.Length - Vector<float>.Count; i += Vector<float>.Count) Vector.Min(new Vector<float>(to[i..]), At(above, below, i)).CopyTo(to[i..]);
            for (; i < to.Length; i++) to[i] = MathF.Min(to[i], One(above, below, i));
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        private Vector<float> At(ReadOnlySpan<float> above, ReadOnlySpan<float> below, int i) =>
            new Vector<float>(above[i..]) * _a + new Vector<float>(above[(i + 1)..]) * _b + new Vector<float>(below[i..]) * _c + new Vector<float>(below[(i + 1)..]) * _d;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        private float One(ReadOnlySpan<float> above, ReadOnlySpan<float> below, int i) => above[i] * _a + above[i + 1] * _b + below[i] * _c + below[i + 1] * _d;
    }
}
