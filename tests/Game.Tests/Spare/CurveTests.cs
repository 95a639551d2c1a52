namespace QuietPieces.Game.Tests;

public class CurveTests
{
    /// <summary>Steep ones, flat ones and a straight one. Before its beginning and behind its end each stays as it is.</summary>
    [Theory]
    [InlineData(0.42, 0, 0.58, 1)]
    [InlineData(0.9, 0, 0.1, 1)]
    [InlineData(0, 0.9, 0.001, 1)]
    [InlineData(0.25, 0.25, 0.75, 0.75)]
    public void ACurveFromATableIsTheSameEase(double x1, double y1, double x2, double y2)
    {
        var curve = new CubicBezierCurve(x1, y1, x2, y2);
        var ease = Ease.Bezier((float)x1, (float)y1, (float)x2, (float)y2);
        for (int i = -10; i <= 110; i++)
        {
            Assert.Equal(ease(i / 100f), curve.CustomCurve(i, 100), 0.001f);
            if (i is >= 0 and <= 100) Assert.Equal(i / 100.0, CubicBezierCurve.CalcBezier(curve.GetTForX(i / 100.0), x1, x2), 1e-6);
        }
    }
}
