using System.Runtime.CompilerServices;

namespace QuietPieces.Game.Puzzle;

/// <summary>Scales pictures and outlines for the sheet. Slower than what a graphics card does, and as sharp as the source allows.</summary>
internal static class Resampling
{
    [ThreadStatic] private static Vector4[]? _sums;

    /// <summary>A square copy of this side. Both directions one after the other, rows side by side on all cores.</summary>
    public static PixelBuffer ToSquare(PixelBuffer source, int side)
    {
        var columns = new Taps(source.Width, side, 0, source.Width, cubic: true);
        var rows = new Taps(source.Height, side, 0, source.Height, cubic: true);
        using var narrow = new PixelBuffer(side, source.Height);
        Parallel.For(0, source.Height, y =>
        {
            Span<Color32> from = source.Row(y), to = narrow.Row(y);
            for (int x = 0; x < side; x++)
            {
                var sum = Vector4.Zero;
                for (int k = 0; k < columns.Count; k++) sum += ToVector(from[Math.Clamp(columns.First[x] + k, 0, from.Length - 1)]) * columns.Weights[x * columns.Count + k];
                to[x] = ToPixel(sum);
            }
        });
        var done = new PixelBuffer(side, side);
        Parallel.For(0, side, y =>
        {
            Span<Vector4> sums = _sums is { } known && known.Length == side ? known : _sums = new Vector4[side];
            sums.Clear();
            for (int k = 0; k < rows.Count; k++)
            {
                float weight = rows.Weights[y * rows.Count + k];
                if (weight == 0) continue;
                var from = narrow.Row(Math.Clamp(rows.First[y] + k, 0, source.Height - 1));
                for (int x = 0; x < side; x++) sums[x] += ToVector(from[x]) * weight;
            }

            var to = done.Row(y);
            for (int x = 0; x < side; x++) to[x] = ToPixel(sums[x]);
        });
        return done;
    }

    /// <summary>The part of an outline that begins at (left, top) and is so large, all in its own pixels. Nothing lies outside of it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Coverage ToSize(Coverage source, int width, int height, Vector2 first, Vector2 size)
    {
        var columns = new Taps(source.Width, width, first.X, size.X, cubic: false);
        var rows = new Taps(source.Height, height, first.Y, size.Y, cubic: false);
        var narrow = new Coverage(width, source.Height);
        for (int y = 0; y < source.Height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                float sum = 0;
                for (int k = 0; k < columns.Count; k++)
                {
                    int at = columns.First[x] + k;
                    if ((uint)at < (uint)source.Width) sum += source.Values[y * source.Width + at] * columns.Weights[x * columns.Count + k];
                }

                narrow.Values[y * width + x] = sum;
            }
        }

        var done = new Coverage(width, height);
        for (int y = 0; y < height; y++)
        {
            for (int k = 0; k < rows.Count; k++)
            {
                int at = rows.First[y] + k;
                float weight = rows.Weights[y * rows.Count + k];
                if ((uint)at >= (uint)source.Height || weight == 0) continue;
                for (int x = 0; x < width; x++) done.Values[y * width + x] += narrow.Values[at * width + x] * weight;
            }
        }

        return done;
    }

    private static Vector4 ToVector(Color32 c) => new(c.R, c.G, c.B, c.A);

    private static Color32 ToPixel(Vector4 v)
    {
        v = Vector4.Clamp(v + new Vector4(0.5f), Vector4.Zero, new Vector4(255));
        return new((byte)v.X, (byte)v.Y, (byte)v.Z, (byte)v.W);
    }

    /// <summary>For each target pixel the source pixels that it is mixed from.</summary>
    private sealed class Taps
    {
        public readonly int Count;
        public readonly int[] First;
        public readonly float[] Weights;

        public Taps(int sourceSize, int size, float begin, float length, bool cubic)
        {
            float step = length / size, stretch = MathF.Max(1, step), reach = (cubic ? 2 : 1) * stretch;
            Count = (int)MathF.Ceiling(reach * 2) + 1;
            First = new int[size];
            Weights = new float[size * Count];
            for (int i = 0; i < size; i++)
            {
                float center = begin + (i + 0.5f) * step - 0.5f, sum = 0;
                First[i] = (int)MathF.Ceiling(center - reach);
                for (int k = 0; k < Count; k++)
                {
                    float away = MathF.Abs(First[i] + k - center) / stretch;
                    sum += Weights[i * Count + k] = cubic ? CatmullRom(away) : MathF.Max(0, 1 - away);
                }

                for (int k = 0; k < Count; k++) Weights[i * Count + k] /= sum;
            }
        }

        private static float CatmullRom(float x) => x < 1 ? (1.5f * x - 2.5f) * x * x + 1 : x < 2 ? ((-0.5f * x + 2.5f) * x - 4) * x + 2 : 0;
    }
}
