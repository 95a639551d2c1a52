namespace QuietPieces.Engine;

/// <summary>How a tween runs through its time. Where none is named: OutQuad.</summary>
public static class Ease
{
    private const float Overshoot = 1.70158f;

    public static float Linear(float t) => t;

    public static float InSine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);

    public static float OutSine(float t) => MathF.Sin(t * MathF.PI / 2);

    public static float InOutSine(float t) => (1 - MathF.Cos(t * MathF.PI)) / 2;

    public static float InQuad(float t) => t * t;

    public static float OutQuad(float t) => t * (2 - t);

    public static float InOutQuad(float t) => Both(t, InQuad);

    public static float InCubic(float t) => t * t * t;

    public static float OutCubic(float t) => 1 - InCubic(1 - t);

    public static float InOutCubic(float t) => Both(t, InCubic);

    public static float InQuart(float t) => t * t * t * t;

    public static float OutQuart(float t) => 1 - InQuart(1 - t);

    public static float InOutQuart(float t) => Both(t, InQuart);

    public static float InQuint(float t) => t * t * t * t * t;

    public static float OutQuint(float t) => 1 - InQuint(1 - t);

    public static float InOutQuint(float t) => Both(t, InQuint);

    public static float InCirc(float t) => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t));

    public static float OutCirc(float t) => 1 - InCirc(1 - t);

    public static float InOutCirc(float t) => Both(t, InCirc);

    /// <summary>Draws back a little first.</summary>
    public static float InBack(float t) => t * t * ((Overshoot + 1) * t - Overshoot);

    /// <summary>Goes a little too far and returns.</summary>
    public static float OutBack(float t) => 1 - InBack(1 - t);

    public static float InOutBack(float t) => Both(t, InBack);

    /// <summary>A curve from (0, 0) to (1, 1) with two controls, as in design tools.</summary>
    public static Func<float, float> Bezier(float x1, float y1, float x2, float y2) => t =>
    {
        if (t is <= 0 or >= 1) return t;
        // x runs steadily upwards, so halving finds the place on the curve.
        float low = 0, high = 1, at = t;
        for (int i = 0; i < 24; i++, at = (low + high) / 2)
        {
            if (Along(at, x1, x2) < t) low = at;
            else high = at;
        }

        return Along(at, y1, y2);
    };

    private static float Along(float u, float a, float b) => 3 * (1 - u) * (1 - u) * u * a + 3 * (1 - u) * u * u * b + u * u * u;

    private static float Both(float t, Func<float, float> half) => t < 0.5f ? half(2 * t) / 2 : 1 - half(2 - 2 * t) / 2;
}
