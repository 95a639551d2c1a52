namespace QuietPieces.Engine;

/// <summary>Tweens of the usual properties; the object that moves is their target.</summary>
public static class TweenShortcuts
{
    public static Tween MoveTo(this RectTransform rect, Vector2 anchoredPosition, float seconds) =>
        new Vector2Tween(rect, () => rect.AnchoredPosition, v => rect.AnchoredPosition = v, anchoredPosition, seconds);

    public static Tween MoveXTo(this RectTransform rect, float x, float seconds) =>
        new FloatTween(rect, () => rect.AnchoredPosition.X, v => rect.AnchoredPosition = rect.AnchoredPosition with { X = v }, x, seconds);

    public static Tween MoveYTo(this RectTransform rect, float y, float seconds) =>
        new FloatTween(rect, () => rect.AnchoredPosition.Y, v => rect.AnchoredPosition = rect.AnchoredPosition with { Y = v }, y, seconds);

    public static Tween LocalMoveTo(this RectTransform rect, Vector2 localPosition, float seconds) =>
        new Vector2Tween(rect, () => rect.LocalPosition, v => rect.LocalPosition = v, localPosition, seconds);

    public static Tween LocalMoveXTo(this RectTransform rect, float x, float seconds) =>
        new FloatTween(rect, () => rect.LocalPosition.X, v => rect.LocalPosition = rect.LocalPosition with { X = v }, x, seconds);

    public static Tween LocalMoveYTo(this RectTransform rect, float y, float seconds) =>
        new FloatTween(rect, () => rect.LocalPosition.Y, v => rect.LocalPosition = rect.LocalPosition with { Y = v }, y, seconds);

    public static Tween WorldMoveTo(this RectTransform rect, Vector2 position, float seconds) =>
        new Vector2Tween(rect, () => rect.Position, v => rect.Position = v, position, seconds);

    public static Tween ScaleTo(this RectTransform rect, float scale, float seconds) => rect.ScaleTo(new Vector2(scale), seconds);

    public static Tween ScaleTo(this RectTransform rect, Vector2 scale, float seconds) =>
        new Vector2Tween(rect, () => rect.LocalScale, v => rect.LocalScale = v, scale, seconds);

    public static Tween SizeTo(this RectTransform rect, Vector2 sizeDelta, float seconds) =>
        new Vector2Tween(rect, () => rect.SizeDelta, v => rect.SizeDelta = v, sizeDelta, seconds);

    /// <summary>The number turns, not the angle: 720 is two rounds.</summary>
    public static Tween RotateTo(this RectTransform rect, float degrees, float seconds) =>
        new FloatTween(rect, () => rect.LocalRotation, v => rect.LocalRotation = v, degrees, seconds);

    /// <summary>In arcs of this height above the straight way.</summary>
    public static Tween JumpTo(this RectTransform rect, Vector2 anchoredPosition, float height, int jumps, float seconds) =>
        new PathTween(rect, () => rect.AnchoredPosition, v => rect.AnchoredPosition = v, (start, t) =>
        {
            float arc = t * Math.Max(1, jumps) % 1;
            if (t >= 1) arc = 1;
            return Vector2.Lerp(start, anchoredPosition, t) + new Vector2(0, 4 * height * arc * (1 - arc));
        }, seconds);

    /// <summary>Cubic Bézier: two controls and an end, and so on.</summary>
    public static Tween PathTo(this RectTransform rect, Vector2[] points, float seconds) =>
        new PathTween(rect, () => rect.AnchoredPosition, v => rect.AnchoredPosition = v, (start, t) =>
        {
            int parts = points.Length / 3, part = Math.Clamp((int)(t * parts), 0, Math.Max(0, parts - 1));
            if (parts == 0) return start;
            float u = t * parts - part, v = 1 - u;
            var from = part == 0 ? start : points[part * 3 - 1];
            return v * v * v * from + 3 * v * v * u * points[part * 3] + 3 * v * u * u * points[part * 3 + 1] + u * u * u * points[part * 3 + 2];
        }, seconds);

    public static Tween ColorTo(this Graphic graphic, Color color, float seconds) =>
        new ColorTween(graphic, () => graphic.Color, v => graphic.Color = v, color, seconds);

    public static Tween FadeTo(this Graphic graphic, float alpha, float seconds) =>
        new FloatTween(graphic, () => graphic.Color.A, v => graphic.Color = graphic.Color.WithAlpha(v), alpha, seconds);

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        new FloatTween(group, () => group.Alpha, v => group.Alpha = v, alpha, seconds);

    public static Tween FillTo(this Image image, float amount, float seconds) =>
        new FloatTween(image, () => image.FillAmount, v => image.FillAmount = v, amount, seconds);

    public static Tween FontSizeTo(this Label label, float size, float seconds) =>
        new FloatTween(label, () => label.FontSize, v => label.FontSize = v, size, seconds);

    public static Tween FloatTo(this Material material, string name, float value, float seconds) =>
        new FloatTween(material, () => material.GetFloat(name), v => material.Set(name, v), value, seconds);
}
