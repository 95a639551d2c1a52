/*
 * Paints an image straight onto the Skia canvas of a PaintCall. Paint takes the rectangle from
 * Place.Begin, widens it to the window for images that bleed, then fills a plain shape or hands
 * over to the painter for the image's kind. Rectangles here have y growing downwards, while uv
 * still has it growing upwards. Place.Begin is matched by Place.End on each way out after it, and
 * a clip set on the way is undone by the Save and Restore in Paint.
 */
using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Paints images of every kind without a mesh: smooth edges, round corners, sharp at any size.</summary>
internal static class ImagePainter
{
    public static void Paint(Image image, Sprite? sprite, in PaintCall call)
    {
        if (image.Color.A * call.Alpha <= 0) return;
        var place = Place.Begin(call, image.Transform.Rect);
        var canvas = call.Canvas;
        var rect = place.Rect;
        if (image.Bleeds && call.Upright) rect = Bleed(rect, call.Window);
        // The corner radius is in the image's own units. For an upright call it is scaled to match
        // the rectangle: 8 at a scale of 1.5 becomes 12.
        float radius = image.Radius * (call.Upright ? call.Matrix.M11 : 1);
        // Past this branch only a filled image can lack a sprite, which is what the other cases of
        // the switch rely on.
        if (sprite is null && image.Kind != ImageKind.Filled)
        {
            if (radius > 0) canvas.DrawRoundRect(Brush.RoundRect(rect, radius), Brush.Fill(image.Color, call.Alpha));
            else canvas.DrawRect(rect, Brush.Fill(image.Color, call.Alpha));
            place.End(call);
            return;
        }

        // PaintFilled clips to a pie without saving the canvas itself. This condition must cover
        // that case, or the clip would stay on for whatever is painted next.
        bool cut = radius > 0 || image is { Kind: ImageKind.Filled, Fill: FillKind.Round, FillAmount: < 1 };
        if (cut)
        {
            canvas.Save();
            if (radius > 0) canvas.ClipRoundRect(Brush.RoundRect(rect, radius), SKClipOperation.Intersect, antialias: true);
        }

        switch (image.Kind)
        {
            case ImageKind.Filled:
                PaintFilled(canvas, image, sprite, rect, call.Alpha);
                break;
            case ImageKind.Sliced when sprite!.Border != default:
                PaintSliced(canvas, image, sprite, rect, call.Alpha);
                break;
            case ImageKind.Tiled:
                // The rectangle before bleeding goes along too, as the tiles start from its
                // corner.
                PaintTiled(canvas, image, sprite!, rect, place.Rect, call);
                break;
            default:
                Brush.Picture(canvas, sprite!.Texture, sprite.Uv, rect, image.Color, call.Alpha);
                break;
        }

        if (cut) canvas.Restore();
        place.End(call);
    }

    /// <summary>On each side that reaches the edge of the canvas, on to the edge of the window. What is as wide as the canvas takes the strips beside it along when it slides.</summary>
    private static SKRect Bleed(SKRect rect, Rect window)
    {
        const float near = 0.5f;
        // On a canvas 1080 wide in a window from -100 to 1180, an image as wide as the canvas that
        // has slid to 300 gets 200 as its left side and keeps 1380 as its right.
        bool whole = rect.Width >= Screen.Width - near;
        if (rect.Left <= near) rect.Left = MathF.Min(rect.Left, window.X);
        else if (whole) rect.Left += window.X;
        if (rect.Top <= near) rect.Top = MathF.Min(rect.Top, window.Y);
        if (whole || rect.Right >= Screen.Width - near) rect.Right = MathF.Max(rect.Right, window.Right);
        // Top is the greater y of a Rect, so with y growing downwards it is the lower edge of the
        // window.
        if (rect.Bottom >= Screen.Height - near) rect.Bottom = MathF.Max(rect.Bottom, window.Top);
        return rect;
    }

    private static void PaintFilled(SKCanvas canvas, Image image, Sprite? sprite, SKRect rect, float alpha)
    {
        float amount = image.FillAmount;
        if (amount <= 0) return;
        var uv = sprite?.Uv ?? default;
        if (image.Fill == FillKind.Horizontal)
        {
            rect.Right = rect.Left + rect.Width * amount;
            uv = uv with { Width = uv.Width * amount };
        }
        else if (image.Fill == FillKind.Vertical)
        {
            // The lower part stays, so the top moves down, while the uv keeps its Y and loses
            // height from above.
            rect.Top = rect.Bottom - rect.Height * amount;
            uv = uv with { Height = uv.Height * amount };
        }
        else if (amount < 1)
        {
            using var shape = new SKPathBuilder();
            // The circle must reach past the corners. Half the diagonal is at most 0.71 of the
            // longer side, so that side is enough as a radius.
            float reach = MathF.Max(rect.Width, rect.Height);
            var around = new SKRect(rect.MidX - reach, rect.MidY - reach, rect.MidX + reach, rect.MidY + reach);
            shape.MoveTo(rect.MidX, rect.MidY);
            // Skia counts from the right and clockwise, so -90 is the top. An amount of 0.25
            // sweeps 90 degrees, to the right-hand side.
            shape.ArcTo(around, -90, 360 * amount, forceMoveTo: false);
            shape.Close();
            using var pie = shape.Detach();
            canvas.ClipPath(pie, SKClipOperation.Intersect, antialias: true);
        }

        if (sprite is null) canvas.DrawRect(rect, Brush.Fill(image.Color, alpha));
        else Brush.Picture(canvas, sprite.Texture, uv, rect, image.Color, alpha);
    }

    /// <summary>The border keeps its size, or shrinks evenly where there is too little room.</summary>
    private static void PaintSliced(SKCanvas canvas, Image image, Sprite sprite, SKRect to, float alpha)
    {
        if (sprite.Texture.ForDrawing() is not { } picture) return;
        var (left, bottom, right, top) = (sprite.Border.Left, sprite.Border.Bottom, sprite.Border.Right, sprite.Border.Top);
        float shrink = MathF.Min(1, MathF.Min(to.Width / MathF.Max(1, left + right), to.Height / MathF.Max(1, bottom + top)));
        var from = Space.ToSkia(sprite.PixelsFromTop);
        // Source cuts are in pixels of the texture and aren't shrunk; only the target cuts below
        // are. Both run from the top, so the top border belongs to the first row.
        Span<float> fromX = [from.Left, from.Left + left, from.Right - right, from.Right];
        Span<float> fromY = [from.Top, from.Top + top, from.Bottom - bottom, from.Bottom];
        Span<float> toX = [to.Left, to.Left + left * shrink, to.Right - right * shrink, to.Right];
        Span<float> toY = [to.Top, to.Top + top * shrink, to.Bottom - bottom * shrink, to.Bottom];
        var paint = Brush.Tint(image.Color, alpha);
        // Hard edges inside, or the nine parts would show their seams.
        paint.IsAntialias = false;
        bool isHollow = sprite.IsHollow;
        for (int y = 0; y < 3; y++)
        {
            for (int x = 0; x < 3; x++)
            {
                if (isHollow && x == 1 && y == 1) continue;
                var part = new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]);
                var place = new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]);
                // A border of zero, or a middle with no room left, gives a part without area,
                // which is passed over.
                if (part.Width > 0 && part.Height > 0 && place.Width > 0 && place.Height > 0) canvas.DrawImage(picture, part, place, Brush.Smooth, paint);
            }
        }

        paint.IsAntialias = true;
    }

    /// <summary>The whole picture again and again, from the lower left corner of the image itself, so a bled side goes on without a seam.</summary>
    private static void PaintTiled(SKCanvas canvas, Image image, Sprite sprite, SKRect rect, SKRect own, in PaintCall call)
    {
        // Returns before the Save, so nothing has to be restored.
        if (sprite.Texture.Tiles() is not { } tiles) return;
        float scale = call.Upright ? call.Matrix.M11 : 1;
        canvas.Save();
        // A shader follows the canvas matrix, so moving the origin to the lower left corner starts
        // the pattern there. The move comes before the scale, or the offset would be scaled as
        // well.
        canvas.Translate(own.Left, own.Bottom);
        canvas.Scale(scale);
        var paint = Brush.Tint(image.Color, call.Alpha);
        paint.Shader = tiles;
        // Divided by the scale because the canvas multiplies by it again. With a scale of 2, a
        // side that bled 100 to the left starts at -50 and the pattern runs on.
        canvas.DrawRect(new SKRect((rect.Left - own.Left) / scale, (rect.Top - own.Bottom) / scale, (rect.Right - own.Left) / scale, (rect.Bottom - own.Bottom) / scale), paint);
        paint.Shader = null;
        canvas.Restore();
    }
}
