namespace QuietPieces.Base.Spare;

/// <summary>An ease that a table gives as its two controls.</summary>
public sealed class CubicBezierCurve(double mX1, double mY1, double mX2, double mY2)
{
    private const double Straight = 0.01;

    private readonly Func<float, float> _ease = Math.Abs(mX1 - mY1) < Straight && Math.Abs(mX2 - mY2) < Straight
        ? static t => t
        : Ease.Bezier((float)mX1, (float)mY1, (float)mX2, (float)mY2);

    public Func<float, float> CustomEase() => _ease;

    public float CustomCurve(float time, float duration) => _ease(time / duration);
}
