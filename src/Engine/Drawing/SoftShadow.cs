using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>A blurred shadow behind its image, in the image's shape.</summary>
public sealed class SoftShadow : Component
{
    [Setting] private List<ShadowLayer> _layers = [];

    /// <summary>Offset with y up, as everywhere.</summary>
    public void Layer(Vector2 offset, float blur, Color color)
    {
        _layers.Add(new ShadowLayer(offset, blur, color));
        if (Owner is { } owner) Changes.Mark(owner);
    }

    /// <summary>How far it reaches beyond its image, in own units.</summary>
    internal float Reach
    {
        get
        {
            float reach = 0;
            foreach (var layer in _layers) reach = MathF.Max(reach, ShadowPictures.Margin(layer.Blur) + MathF.Max(MathF.Abs(layer.Offset.X), MathF.Abs(layer.Offset.Y)));
            return reach;
        }
    }

    internal void Paint(in PaintCall call)
    {
        if (Owner.Parts.Graphic is not { } graphic) return;
        var image = graphic as Image;
        var sprite = image?.Radius > 0 ? null : image?.Shown;
        float alpha = call.Alpha * graphic.Color.A;
        if (alpha <= 0) return;
        // Its own size, not the one on the screen: what grows, moves or turns over keeps its shadow's picture.
        var own = Transform.Rect;
        var scale = call.Upright ? new Vector2(call.Matrix.M11, -call.Matrix.M22) : Vector2.One;
        bool hides = alpha >= 1 && image is { IsOpaque: true } && call.Upright && Renderer.Card is null;
        if (hides) LeaveOut(call, own, image!.Radius * scale.X);
        if (hides && sprite is null && scale == Vector2.One && _layers.Count == 2 && ShadowPictures.Both(call, own, image!.Radius, _layers[0], _layers[1], Reach))
        {
            call.Canvas.Restore();
            return;
        }

        foreach (var layer in _layers)
        {
            var place = Place.Begin(call, own);
            var rect = place.Rect;
            rect.Offset(layer.Offset.X * scale.X, -layer.Offset.Y * scale.Y);
            if (sprite is null) ShadowPictures.Box(call.Canvas, rect, own.Size, scale, image?.Radius ?? 0, layer.Blur, layer.Color, alpha);
            else ShadowPictures.Shape(call.Canvas, sprite, rect, own.Size, scale, layer.Blur, layer.Color, alpha);
            place.End(call);
        }

        if (hides) call.Canvas.Restore();
    }

    /// <summary>Most of a shadow lies below what casts it, and a processor would draw that, too.</summary>
    private static void LeaveOut(in PaintCall call, Rect own, float radius)
    {
        var place = Place.Begin(call, own);
        var hidden = place.Rect;
        place.End(call);
        hidden.Inflate(-radius - 1, -radius - 1);
        call.Canvas.Save();
        if (hidden is { Width: > 0, Height: > 0 }) call.Canvas.ClipRect(hidden, SKClipOperation.Difference, antialias: false);
    }
}

internal readonly record struct ShadowLayer(Vector2 Offset, float Blur, Color Color);
