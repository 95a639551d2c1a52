namespace QuietPieces.Story;

/// <summary>
/// What the window shows of a scene's picture, which stands in its middle: the part in pixels of the picture, from its lower left corner,
/// and how many pixels of the window that is. A window that reaches beyond the picture shows all of it.
/// </summary>
public readonly record struct SceneFrame(Rect Part, int Width, int Height)
{
    /// <summary>A row of pixels above and below is never seen.</summary>
    private const int HiddenRows = 2;

    /// <summary>Screen points for a pixel of the picture. A tall window shows no larger picture: its sides would be missing.</summary>
    public static float Scale => Screen.LeastHeight / (float)(MainStoryResource.Height - HiddenRows);

    /// <summary>Of a picture of this size, in the window as it was when this was asked. The answer may be used on any thread.</summary>
    public static Func<Vector2, SceneFrame> Now
    {
        get
        {
            float pixel = Scale * Screen.PixelsPerPoint;
            var window = Screen.Window.Size * Screen.PixelsPerPoint;
            return picture => Of(picture, new(MathF.Round(window.X), MathF.Round(window.Y)), pixel);
        }
    }

    /// <summary>Whether a part of the picture is all that this window shows of it.</summary>
    public bool IsIn(Rect part) => part.X <= Part.X + 1 && part.Right >= Part.Right - 1 && part.Y <= Part.Y + 1 && part.Top >= Part.Top - 1;

    private static SceneFrame Of(Vector2 picture, Vector2 window, float pixel)
    {
        // Whole pixels of the window: then each of the texture's falls on one of them. One more on each side, for what was rounded.
        var beside = (window - picture * pixel) / 2;
        var from = Vector2.Max(-Vector2.One, new(MathF.Ceiling(beside.X), MathF.Ceiling(beside.Y)));
        var end = beside + picture * pixel;
        var to = Vector2.Min(window + Vector2.One, new(MathF.Floor(end.X), MathF.Floor(end.Y)));
        var part = Rect.FromCorners((from - beside) / pixel, (to - beside) / pixel);
        // What the picture hasn't got, no texture needs to hold.
        var pixels = part.Size * MathF.Min(1, pixel);
        return new(part, Math.Max(1, (int)MathF.Round(pixels.X)), Math.Max(1, (int)MathF.Round(pixels.Y)));
    }
}
