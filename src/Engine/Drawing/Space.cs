using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>The way from the scene's space (y up) to that of drawing: canvas units from the top left, y down.</summary>
internal static class Space
{
    public static Matrix3x2 WorldToCanvas
    {
        get
        {
            float units = Screen.Height / 10f;
            return new Matrix3x2(units, 0, 0, -units, Screen.Width / 2f, Screen.Height / 2f);
        }
    }

    public static Matrix3x2 ToCanvas(in Matrix3x2 localToWorld) => localToWorld * WorldToCanvas;

    /// <summary>The box around a rectangle; X and Y are its upper left corner here.</summary>
    public static Rect ToCanvas(RectTransform r) => Box(r.Rect, ToCanvas(r.LocalToWorld));

    public static Rect Box(Rect rect, in Matrix3x2 matrix)
    {
        Vector2 a = Vector2.Transform(rect.Min, matrix), b = Vector2.Transform(rect.Max, matrix);
        if (matrix.M12 == 0 && matrix.M21 == 0) return Rect.FromCorners(a, b);
        Vector2 c = Vector2.Transform(new Vector2(rect.X, rect.Top), matrix), d = Vector2.Transform(new Vector2(rect.Right, rect.Y), matrix);
        return Rect.FromCorners(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    /// <summary>For painting a local rectangle with y down: its y axis is turned over.</summary>
    public static SKMatrix Upright(in Matrix3x2 m) => new()
    {
        ScaleX = m.M11,
        SkewY = m.M12,
        SkewX = -m.M21,
        ScaleY = -m.M22,
        TransX = m.M31,
        TransY = m.M32,
        Persp2 = 1,
    };

    public static SKRect ToSkia(Rect r) => new(r.X, r.Y, r.X + r.Width, r.Y + r.Height);

    /// <summary>The larger one of both directions.</summary>
    public static float Scale(in Matrix3x2 m) => MathF.Sqrt(MathF.Max(m.M11 * m.M11 + m.M12 * m.M12, m.M21 * m.M21 + m.M22 * m.M22));

    public static bool IsFinite(in Matrix3x2 m) =>
        float.IsFinite(m.M11 + m.M12 + m.M21 + m.M22 + m.M31 + m.M32);
}
