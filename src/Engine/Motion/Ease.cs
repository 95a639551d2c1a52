namespace QuietPieces.Engine;

/// <summary>How a tween runs through its time. Where none is named: OutQuad.</summary>
public static class Ease
{
    public static float Linear(float t) => t;

    public static float OutQuad(float t) => t * (2 - t);
}
