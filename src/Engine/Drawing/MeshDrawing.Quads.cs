using SkiaSharp;

namespace QuietPieces.Engine;

// Without a card, a picture takes a tenth of the time that its two triangles take.
public static partial class MeshDrawing
{
    private const float Flat = 1e-3f;

    /// <summary>Skia mixes the pixels of a plain picture in sixteenths, and from this size on the steps are seen.</summary>
    private const int MostEnlarged = 3;

    /// <summary>
    /// Quads that show soft shapes much larger than they are. In memory they are put together at their own size and enlarged once:
    /// many lie on one another below loose pieces.
    /// </summary>
    public static void DrawSoft(in DrawCall call)
    {
        var mesh = call.Mesh;
        int coarse = Renderer.Card is not null || call.Texture is not { } texture ? 1 : Enlargement(mesh, texture, call.Canvas.TotalMatrix);
        if (coarse < 2)
        {
            Draw(call);
            return;
        }

        var canvas = call.Canvas;
        var seen = SKRect.Intersect(canvas.TotalMatrix.MapRect(Space.ToSkia(mesh.Bounds())), canvas.DeviceClipBounds);
        if (seen.IsEmpty) return;
        // On one grid for all drawings, and a pixel more on each side: a part that is drawn anew must fit what lies around it.
        int left = (int)MathF.Floor(seen.Left / coarse) - 1, top = (int)MathF.Floor(seen.Top / coarse) - 1;
        int width = (int)MathF.Ceiling(seen.Right / coarse) + 1 - left, height = (int)MathF.Ceiling(seen.Bottom / coarse) + 1 - top;
        using var surface = SKSurface.Create(new SKImageInfo(width, height, Renderer.Kind, SKAlphaType.Premul));
        surface.Canvas.Translate(-left, -top);
        surface.Canvas.Scale(1f / coarse);
        surface.Canvas.Concat(canvas.TotalMatrix);
        Draw(call with { Canvas = surface.Canvas });
        using var picture = surface.Snapshot();
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(picture, SKRect.Create(left * coarse, top * coarse, width * coarse, height * coarse), Brush.Smooth, Brush.Tint(Color.White, 1));
        canvas.Restore();
    }

    /// <summary>Whole pixels of the window for one of the texture.</summary>
    private static int Enlargement(MeshBuilder mesh, Texture texture, SKMatrix matrix)
    {
        float pixels = MathF.Abs(mesh[2].Uv0.X - mesh[1].Uv0.X) * texture.Width, units = Vector2.Distance(mesh[2].Position, mesh[1].Position);
        return pixels > 0 ? Math.Clamp((int)(units * MathF.Abs(matrix.ScaleX) / pixels), 1, 8) : 1;
    }

    /// <summary>False, and nothing drawn, where something is no plain quad.</summary>
    private static bool DrawAsPictures(in DrawCall call, Texture texture, SKBlendMode blend, SKColorFilter? filter)
    {
        var vertices = call.Mesh.Vertices;
        if (!AreQuads(call.Mesh, onlyWhite: filter is not null) || Enlargement(call.Mesh, texture, call.Canvas.TotalMatrix) >= MostEnlarged) return false;
        if (texture.ForDrawing() is not { } image) return true;
        var canvas = call.Canvas;
        var seen = canvas.LocalClipBounds;
        for (int i = 0; i < vertices.Length; i += 4)
        {
            var (bottom, top, right) = (vertices[i], vertices[i + 1], vertices[i + 2]);
            if (top.Color.A == 0 || IsBeside(vertices.Slice(i, 4), seen)) continue;
            Vector2 corner = top.Position, across = right.Position - corner, down = bottom.Position - corner;
            float left = top.Uv0.X * texture.Width, width = right.Uv0.X * texture.Width - left;
            float upper = (1 - top.Uv0.Y) * texture.Height, height = (1 - bottom.Uv0.Y) * texture.Height - upper;
            if (width == 0 || height == 0) continue;
            // A mirrored part begins at its other end.
            if (width < 0) (corner, across, left, width) = (corner + across, -across, left + width, -width);
            if (height < 0) (corner, down, upper, height) = (corner + down, -down, upper + height, -height);
            var paint = Brush.Tint(top.Color, call.Alpha);
            if (filter is not null) paint.ColorFilter = filter;
            paint.BlendMode = blend;
            // Neighbours would show a seam. A turned picture that is alone gets smooth edges.
            bool upright = across is { X: > 0, Y: 0 } && down is { X: 0, Y: > 0 };
            paint.IsAntialias = vertices.Length == 4 && !upright;
            var from = SKRect.Create(left, upper, width, height);
            if (upright)
            {
                var to = SKRect.Create(corner.X, corner.Y, across.X, down.Y);
                canvas.DrawImage(image, from, to, Brush.SmoothAt(canvas, from, to), paint);
            }
            else
            {
                canvas.Save();
                canvas.Concat(new SKMatrix(across.X / width, down.X / height, corner.X, across.Y / width, down.Y / height, corner.Y, 0, 0, 1));
                canvas.DrawImage(image, from, SKRect.Create(width, height), Brush.Smooth, paint);
                canvas.Restore();
            }

            (paint.IsAntialias, paint.BlendMode) = (true, SKBlendMode.SrcOver);
        }

        return true;
    }

    /// <summary>Each of one colour, with straight sides, and an upright part of the texture.</summary>
    private static bool AreQuads(MeshBuilder mesh, bool onlyWhite)
    {
        var vertices = mesh.Vertices;
        var triangles = mesh.Triangles;
        if (vertices.Length % 4 != 0 || triangles.Length != vertices.Length / 4 * 6) return false;
        for (int i = 0, k = 0; i < vertices.Length; i += 4, k += 6)
        {
            ref readonly var a = ref vertices[i];
            ref readonly var b = ref vertices[i + 1];
            ref readonly var c = ref vertices[i + 2];
            ref readonly var d = ref vertices[i + 3];
            if (triangles[k] != i || triangles[k + 1] != i + 1 || triangles[k + 2] != i + 2 || triangles[k + 3] != i || triangles[k + 4] != i + 2 || triangles[k + 5] != i + 3) return false;
            if (a.Color != b.Color || a.Color != c.Color || a.Color != d.Color) return false;
            if (onlyWhite && a.Color is not { R: 255, G: 255, B: 255 }) return false;
            if (a.Uv0.X != b.Uv0.X || c.Uv0.X != d.Uv0.X || a.Uv0.Y != d.Uv0.Y || b.Uv0.Y != c.Uv0.Y) return false;
            var bent = a.Position + c.Position - b.Position - d.Position;
            if (MathF.Abs(bent.X) + MathF.Abs(bent.Y) > Flat * (1 + Vector2.Distance(a.Position, c.Position))) return false;
        }

        return true;
    }

    private static bool IsBeside(ReadOnlySpan<Vertex> quad, SKRect seen)
    {
        Vector2 min = quad[0].Position, max = min;
        foreach (ref readonly var corner in quad[1..]) (min, max) = (Vector2.Min(min, corner.Position), Vector2.Max(max, corner.Position));
        return min.X >= seen.Right || min.Y >= seen.Bottom || max.X <= seen.Left || max.Y <= seen.Top;
    }
}
