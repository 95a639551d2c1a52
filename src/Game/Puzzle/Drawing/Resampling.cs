/*
 * Resizes pictures and coverage masks in two passes, with the weights for each direction worked
 * out beforehand by Taps. ToSquare mixes a picture horizontally into a buffer that still has the
 * source's height, then vertically into the square, with a cubic filter. ToSize mixes source rows
 * first and columns after, one target row at a time, with a linear filter. Both use scratch
 * buffers kept per thread, so rows in parallel don't share one, but a buffer still holds old
 * values when it is taken again.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace QuietPieces.Game.Puzzle;

/// <summary>Scales pictures and outlines for the sheet. Slower than what a graphics card does, and as sharp as the source allows.</summary>
internal static class Resampling
{
    /// <summary>
    /// Starts as null because an initializer would run for one thread only; Sums creates it where
    /// it is needed.
    /// </summary>
    [ThreadStatic] private static Vector4[]? _sums;
    [ThreadStatic] private static float[]? _line;

    /// <summary>A square copy of this side. Both directions one after the other, rows side by side on all cores.</summary>
    public static PixelBuffer ToSquare(PixelBuffer source, int side)
    {
        var columns = new Taps(source.Width, side, 0, source.Width, cubic: true);
        var rows = new Taps(source.Height, side, 0, source.Height, cubic: true);
        using var narrow = new PixelBuffer(side, source.Height);
        Parallel.For(0, source.Height, [MethodImpl(MethodImplOptions.AggressiveOptimization)] (y) =>
        {
            Span<Color32> from = source.Row(y), to = narrow.Row(y);
            // Needs no clearing, as the next loop overwrites every entry. Converting the row once
            // saves doing it again for each target pixel that reads the same source pixel.
            var line = Sums(from.Length);
            for (int x = 0; x < line.Length; x++) line[x] = ToVector(from[x]);
            for (int x = 0; x < to.Length; x++)
            {
                var sum = Vector4.Zero;
                var pixels = line.Slice(columns.First[x], columns.Count);
                var weights = columns.Of(x);
                for (int k = 0; k < pixels.Length; k++) sum += pixels[k] * weights[k];
                to[x] = ToPixel(sum);
            }
        });
        // The caller owns and disposes this one; the buffer between the passes is disposed here.
        var done = new PixelBuffer(side, side);
        Parallel.For(0, side, [MethodImpl(MethodImplOptions.AggressiveOptimization)] (y) =>
        {
            var sums = Sums(side);
            // The same thread may have filled this buffer in the first pass or for another row,
            // and the loop below adds to what is there.
            sums.Clear();
            for (int k = 0; k < rows.Count; k++)
            {
                float weight = rows.Of(y)[k];
                if (weight == 0) continue;
                var from = narrow.Row(rows.First[y] + k);
                for (int x = 0; x < sums.Length; x++) sums[x] += ToVector(from[x]) * weight;
            }

            var to = done.Row(y);
            for (int x = 0; x < to.Length; x++) to[x] = ToPixel(sums[x]);
        });
        return done;
    }

    /// <summary>The part of an outline that begins at (left, top) and is so large, all in its own pixels. Nothing lies outside of it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void ToSize(Coverage source, Coverage to, int width, int height, Vector2 first, Vector2 size)
    {
        // Begin and length are in source pixels and may reach beyond the source; what lies there
        // counts as zero.
        var columns = new Taps(source.Width, width, first.X, size.X, cubic: false);
        var rows = new Taps(source.Height, height, first.Y, size.Y, cubic: false);
        if (_line is null || _line.Length < source.Width) _line = new float[source.Width];
        var line = _line.AsSpan(0, source.Width);
        to.Resize(width, height);
        for (int y = 0; y < height; y++)
        {
            line.Clear();
            for (int k = 0; k < rows.Count; k++)
            {
                float weight = rows.Of(y)[k];
                if (weight != 0) Add(source.Row(rows.First[y] + k), weight, line);
            }

            var done = to.Row(y);
            for (int x = 0; x < done.Length; x++)
            {
                float sum = 0;
                var pixels = line.Slice(columns.First[x], columns.Count);
                var weights = columns.Of(x);
                // Linear weights aren't negative and add up to one at most, so the result stays in
                // the source's range without the clamping that ToPixel does.
                for (int k = 0; k < pixels.Length; k++) sum += pixels[k] * weights[k];
                done[x] = sum;
            }
        }
    }

    /// <summary>
    /// Adds a weighted row in vector-sized steps, then the rest one by one; a row shorter than a
    /// vector takes only the second loop. The source row must be at least as long as the target.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Add(ReadOnlySpan<float> from, float weight, Span<float> to)
    {
        int i = 0;
        for (; i <= to.Length - Vector<float>.Count; i += Vector<float>.Count) (new Vector<float>(to[i..]) + new Vector<float>(from[i..]) * weight).CopyTo(to[i..]);
        for (; i < to.Length; i++) to[i] += from[i] * weight;
    }

    private static Span<Vector4> Sums(int length)
    {
        if (_sums is null || _sums.Length < length) _sums = new Vector4[length];
        return _sums.AsSpan(0, length);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector4 ToVector(Color32 c) =>
        Vector128.ConvertToSingle(Vector128.WidenLower(Vector128.WidenLower(Vector128.CreateScalarUnsafe(Unsafe.BitCast<Color32, uint>(c)).AsByte())).AsInt32()).AsVector4();

    /// <summary>
    /// Adding a half before the conversion cuts off the fraction rounds to nearest: 127.5 becomes
    /// 128. The clamp is needed because cubic weights can overshoot, and narrowing keeps only the
    /// low bits.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Color32 ToPixel(Vector4 v)
    {
        var whole = Vector128.ConvertToInt32(Vector4.Clamp(v + new Vector4(0.5f), Vector4.Zero, new Vector4(255)).AsVector128());
        var half = Vector128.Narrow(whole, whole);
        return Unsafe.BitCast<uint, Color32>(Vector128.Narrow(half, half).AsUInt32().ToScalar());
    }

    /// <summary>For each target pixel the source pixels that it is mixed from. All of them exist: a picture's edge is repeated, around an outline is nothing.</summary>
    private sealed class Taps
    {
        public readonly int Count;
        public readonly int[] First;
        private readonly float[] _weights;

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public Taps(int sourceSize, int size, float begin, float length, bool cubic)
        {
            // When shrinking, the filter widens with the step so that no source pixel is skipped:
            // 100 pixels to 50 give step 2 and a cubic reach of 4. When enlarging, stretch stays
            // 1.
            float step = length / size, stretch = MathF.Max(1, step), reach = (cubic ? 2 : 1) * stretch;
            Span<float> own = new float[(int)MathF.Ceiling(reach * 2) + 1];
            Count = Math.Min(own.Length, sourceSize);
            First = new int[size];
            _weights = new float[size * Count];
            for (int i = 0; i < size; i++)
            {
                float center = begin + (i + 0.5f) * step - 0.5f, sum = 0;
                int first = (int)MathF.Ceiling(center - reach);
                for (int k = 0; k < own.Length; k++)
                {
                    float away = MathF.Abs(first + k - center) / stretch;
                    sum += own[k] = cubic ? CatmullRom(away) : MathF.Max(0, 1 - away);
                }

                // Moved inward so that Count pixels from here exist. In the example above, target
                // 0 has its center at 0.5 and would begin at -3, so First is 0.
                First[i] = Math.Clamp(first, 0, sourceSize - Count);
                for (int k = 0; k < own.Length; k++)
                {
                    int at = Math.Clamp(first + k, 0, sourceSize - 1);
                    // Cubic taps beyond the edge add their weight to the edge pixel, hence the +=.
                    // Linear ones are dropped after sum has counted them: enlarging twofold from
                    // 0, target 0 keeps 0.75 of pixel 0 and loses the other 0.25, which fades the
                    // edge.
                    if (cubic || at == first + k) _weights[i * Count + at - First[i]] += own[k] / sum;
                }
            }
        }

        public ReadOnlySpan<float> Of(int i) => _weights.AsSpan(i * Count, Count);

        /// <summary>
        /// Gives 1 at 0 and 0 at 1, and dips below zero between 1 and 2 (-0.0625 at 1.5), which
        /// keeps edges sharp.
        /// </summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        private static float CatmullRom(float x) => x < 1 ? (1.5f * x - 2.5f) * x * x + 1 : x < 2 ? ((-0.5f * x + 2.5f) * x - 4) * x + 2 : 0;
    }
}
