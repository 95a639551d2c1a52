namespace QuietPieces.Base.Images;

/// <summary>A small, strongly blurred copy of a picture: what shines on beyond the edges of the picture.</summary>
public static class SoftLight
{
    private const int Height = 96, Blur = 5, Rounds = 3;

    /// <summary>Any thread, as long as the picture isn't on the graphics card yet.</summary>
    public static Texture Of(Texture picture)
    {
        int width = Math.Max(1, picture.Width * Height / Math.Max(1, picture.Height));
        using var small = picture.Resized(width, Height);
        using var pixels = PixelBuffer.Of(small);
        // Three plain averages in each direction are as good as a Gaussian.
        var line = new Color32[Math.Max(width, Height)];
        for (int round = 0; round < Rounds; round++)
        {
            for (int y = 0; y < Height; y++) Average(pixels.Row(y), line);
            for (int x = 0; x < width; x++)
            {
                var column = new Color32[Height];
                for (int y = 0; y < Height; y++) column[y] = pixels.Row(y)[x];
                Average(column, line);
                for (int y = 0; y < Height; y++) pixels.Row(y)[x] = column[y];
            }
        }

        return pixels.ToTexture();
    }

    /// <summary>Behind the ends the last colour goes on.</summary>
    private static void Average(Span<Color32> colors, Color32[] copy)
    {
        colors.CopyTo(copy);
        for (int i = 0; i < colors.Length; i++)
        {
            int r = 0, g = 0, b = 0;
            for (int k = -Blur; k <= Blur; k++)
            {
                var at = copy[Math.Clamp(i + k, 0, colors.Length - 1)];
                (r, g, b) = (r + at.R, g + at.G, b + at.B);
            }

            const int count = 2 * Blur + 1;
            colors[i] = new Color32((byte)(r / count), (byte)(g / count), (byte)(b / count), 255);
        }
    }
}
