/*
 * Turns one image into vertices and triangles in a MeshBuilder. Build picks the shape by the
 * image's kind: a plain quad, nine parts around a border, repeated tiles, a cut quad or a pie. The
 * helpers append to whatever the builder already holds, and they cut position and uv by the same
 * share, so a partly shown picture is cropped and not squeezed. In both, y grows upwards.
 */
namespace QuietPieces.Engine;

/// <summary>An image as quads, for the materials and mesh effects that want it so. Round corners are theirs to make.</summary>
internal static class ImageMesh
{
    public static void Build(MeshBuilder m, Image image, Sprite? sprite)
    {
        var rect = image.Transform.Rect;
        var uv = sprite?.Uv ?? new Rect(0, 0, 1, 1);
        switch (image.Kind)
        {
            // Without a sprite, or with a border of zero, a sliced image ends in the plain quad of
            // the default case.
            case ImageKind.Sliced when sprite is not null && sprite.Border != default:
                AddSliced(m, rect, uv, sprite, image.Color);
                break;
            case ImageKind.Tiled when sprite is not null:
                AddTiles(m, rect, sprite.Texture, image.Color);
                break;
            case ImageKind.Filled when image.Fill == FillKind.Round:
                AddPie(m, rect, uv, image.FillAmount, image.Color);
                break;
            case ImageKind.Filled:
                // Part keeps the lower left corner, so a fill of 0.25 on a width of 200 shows the
                // left 50 with the left quarter of the uv.
                var shown = image.Fill == FillKind.Horizontal ? new Vector2(image.FillAmount, 1) : new Vector2(1, image.FillAmount);
                m.Quad(Part(rect, shown), image.Color, Part(uv, shown));
                break;
            default:
                m.Quad(rect, image.Color, uv);
                break;
        }
    }

    private static Rect Part(Rect whole, Vector2 share) => whole with { Width = whole.Width * share.X, Height = whole.Height * share.Y };

    private static void AddSliced(MeshBuilder m, Rect rect, Rect uv, Sprite sprite, Color color)
    {
        var border = sprite.Border;
        // One factor for both directions. Borders of 20 and 20 on a width of 30 give 0.75: each
        // takes 15, and the middle column has no width left and is skipped below. The 1 keeps
        // absent borders from dividing by zero.
        float shrink = MathF.Min(1, MathF.Min(rect.Width / MathF.Max(1, border.Left + border.Right), rect.Height / MathF.Max(1, border.Bottom + border.Top)));
        var pixel = uv.Size / sprite.Rect.Size;
        ReadOnlySpan<float> x = [rect.X, rect.X + border.Left * shrink, rect.Right - border.Right * shrink, rect.Right];
        ReadOnlySpan<float> y = [rect.Y, rect.Y + border.Bottom * shrink, rect.Top - border.Top * shrink, rect.Top];
        ReadOnlySpan<float> u = [uv.X, uv.X + border.Left * pixel.X, uv.Right - border.Right * pixel.X, uv.Right];
        ReadOnlySpan<float> v = [uv.Y, uv.Y + border.Bottom * pixel.Y, uv.Top - border.Top * pixel.Y, uv.Top];
        for (int i = 0; i < 9; i++)
        {
            int column = i % 3, row = i / 3;
            var part = Rect.FromCorners(new(x[column], y[row]), new(x[column + 1], y[row + 1]));
            if (part.Width > 0 && part.Height > 0) m.Quad(part, color, Rect.FromCorners(new(u[column], v[row]), new(u[column + 1], v[row + 1])));
        }
    }

    private static void AddTiles(MeshBuilder m, Rect rect, Texture texture, Color color)
    {
        var tile = new Vector2(texture.Width, texture.Height);
        // Tiles of 32 on 4096 by 4096 would need 16384 quads and 65536 corners, more than the
        // limit, so a single stretched quad is drawn.
        if (MathF.Ceiling(rect.Width / tile.X) * MathF.Ceiling(rect.Height / tile.Y) * 4 > MeshBuilder.MostVertices)
        {
            m.Quad(rect, color, new Rect(0, 0, 1, 1));
            return;
        }

        for (float y = rect.Y; y < rect.Top; y += tile.Y)
        {
            for (float x = rect.X; x < rect.Right; x += tile.X)
            {
                var size = Vector2.Min(tile, rect.Max - new Vector2(x, y));
                m.Quad(new Rect(x, y, size.X, size.Y), color, new Rect(0, 0, size.X / tile.X, size.Y / tile.Y));
            }
        }
    }

    /// <summary>Clockwise from the top: a quad for each quarter, from the middle to the edge and around its corner.</summary>
    private static void AddPie(MeshBuilder m, Rect rect, Rect uv, float amount, Color color)
    {
        if (rect.Width <= 0 || rect.Height <= 0) return;
        var half = rect.Size / 2;
        float end = amount * MathF.Tau, toCorner = MathF.Atan2(half.X, half.Y);
        ReadOnlySpan<float> corners = [toCorner, MathF.PI - toCorner, MathF.PI + toCorner, MathF.Tau - toCorner];
        for (int quarter = 0; quarter < 4; quarter++)
        {
            float from = quarter * MathF.PI / 2, to = MathF.Min(end, from + MathF.PI / 2);
            if (to <= from) return;
            int first = AddCorner(Vector2.Zero);
            AddCorner(OnEdge(from));
            // On a square filled to 0.3, the second quarter ends at 1.88, before its corner at
            // 2.36. Both last points then coincide and the second triangle has no area.
            AddCorner(OnEdge(MathF.Min(to, corners[quarter])));
            AddCorner(OnEdge(to));
            m.Triangle(first, first + 1, first + 2);
            m.Triangle(first, first + 2, first + 3);
        }

        Vector2 OnEdge(float angle)
        {
            var (sin, cos) = MathF.SinCos(angle);
            // The nearer of the two sides that the ray meets. The tiny floor avoids a division by
            // zero where the ray runs along an axis.
            return new Vector2(sin, cos) * MathF.Min(half.X / MathF.Max(1e-6f, MathF.Abs(sin)), half.Y / MathF.Max(1e-6f, MathF.Abs(cos)));
        }

        int AddCorner(Vector2 fromMiddle) => m.Add(rect.Center + fromMiddle, color, uv.Center + fromMiddle / rect.Size * uv.Size);
    }
}
