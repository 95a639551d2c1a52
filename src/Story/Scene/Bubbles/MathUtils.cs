namespace QuietPieces.Story;

/// <summary>Curves for what flies.</summary>
public static class MathUtils
{
    /// <summary>One point more than there are segments; the last one is the end itself.</summary>
    public static Vector2[] GetBeizerList(Vector2 startPoint, Vector2 controlPoint, Vector2 endPoint, int segmentNum)
    {
        var points = new Vector2[segmentNum + 1];
        points[0] = startPoint;
        for (int i = 1; i <= segmentNum; i++) points[i] = CalculateCubicBezierPoint(i / (float)segmentNum, startPoint, controlPoint,
            endPoint);
        points[segmentNum] = endPoint;
        return points;
    }

    /// <summary>A curve with one control point.</summary>
    public static Vector2 CalculateCubicBezierPoint(float t, Vector2 p0, Vector2 p1, Vector2 p2) =>
        (1 - t) * (1 - t) * p0 + 2 * (1 - t) * t * p1 + t * t * p2;
}
