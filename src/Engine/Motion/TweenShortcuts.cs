namespace QuietPieces.Engine;

/// <summary>Tweens of the usual properties; the object that moves is their target.</summary>
public static class TweenShortcuts
{
    public static Tween MoveTo(this RectTransform rect, Vector2 anchoredPosition, float seconds) => throw new NotImplementedException();

    public static Tween MoveXTo(this RectTransform rect, float x, float seconds) => throw new NotImplementedException();

    public static Tween MoveYTo(this RectTransform rect, float y, float seconds) => throw new NotImplementedException();

    public static Tween LocalMoveTo(this RectTransform rect, Vector2 localPosition, float seconds) => throw new NotImplementedException();

    public static Tween LocalMoveXTo(this RectTransform rect, float x, float seconds) => throw new NotImplementedException();

    public static Tween LocalMoveYTo(this RectTransform rect, float y, float seconds) => throw new NotImplementedException();

    public static Tween WorldMoveTo(this RectTransform rect, Vector2 position, float seconds) => throw new NotImplementedException();

    public static Tween ScaleTo(this RectTransform rect, float scale, float seconds) => throw new NotImplementedException();

    public static Tween ScaleTo(this RectTransform rect, Vector2 scale, float seconds) => throw new NotImplementedException();

    public static Tween SizeTo(this RectTransform rect, Vector2 sizeDelta, float seconds) => throw new NotImplementedException();

    public static Tween RotateTo(this RectTransform rect, float degrees, float seconds) => throw new NotImplementedException();

    public static Tween JumpTo(this RectTransform rect, Vector2 anchoredPosition, float height, int jumps, float seconds) => throw new NotImplementedException();

    /// <summary>Cubic Bézier: two controls and an end, and so on.</summary>
    public static Tween PathTo(this RectTransform rect, Vector2[] points, float seconds) => throw new NotImplementedException();

    public static Tween ColorTo(this Graphic graphic, Color color, float seconds) => throw new NotImplementedException();

    public static Tween FadeTo(this Graphic graphic, float alpha, float seconds) => throw new NotImplementedException();

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) => throw new NotImplementedException();

    public static Tween FillTo(this Image image, float amount, float seconds) => throw new NotImplementedException();

    public static Tween FontSizeTo(this Label label, float size, float seconds) => throw new NotImplementedException();

    public static Tween FloatTo(this Material material, string name, float value, float seconds) => throw new NotImplementedException();
}
