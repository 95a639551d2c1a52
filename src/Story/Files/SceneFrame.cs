namespace QuietPieces.Story;

/// <summary>
/// What the window shows of a scene's picture: the part in pixels of the picture, from its lower left corner, and how many pixels of the window
/// that is. In a window a little wider or taller than the picture it grows until it reaches all edges; one that is wider still shows its whole
/// width, and one that is taller still its whole height.
/// </summary>
public readonly record struct SceneFrame(Rect Part, int Width, int Height)
{
    /// <summary>A row of pixels above and below is never seen.</summary>
    private const int HiddenRows = 2;

    /// <summary>Width for each height of the window: between the two the picture grows.</summary>
    private const float Narrowest = 16f / 9, Widest = 2;

    /// <summary>
    /// How much it may grow in a tall window, which costs it its sides. Where that isn't enough it doesn't grow at all: thin strips of light
    /// above and below it would look like a fault in the drawing.
    /// </summary>
    private const float MostInTall = 1.06f;

    /// <summary>What a grown picture loses, it loses in the sky rather than at everybody's feet.</summary>
    private const float LostAbove = 2f / 3;

    /// <summary>Screen points for a pixel of the picture that hasn't grown. A tall window shows no larger one: its sides would be missing.</summary>
    public static float LeastScale => Screen.LeastHeight / (float)(MainStoryResource.Height - HiddenRows);

    /// <summary>All that belongs to the picture is larger by as much.</summary>
    public static float Growth
    {
        get
        {
            var window = Screen.Window.Size;
            float needed = window.Y / Screen.LeastHeight;
            if (needed > 1) return needed <= MostInTall ? needed : 1;
            return Math.Clamp(window.X / window.Y / Narrowest, 1, Widest / Narrowest);
        }
    }

    /// <summary>How many screen points the picture's middle lies above that of the window.</summary>
    public static float Lift => MathF.Max(0, Growth * Screen.LeastHeight - Screen.Window.Height) * (LostAbove - 0.5f);

    public static float Scale => LeastScale * Growth;

    /// <summary>Of a picture of this size, in the window as it was when this was asked. The answer may be used on any thread.</summary>
    public static Func<Vector2, SceneFrame> Now
    {
        get
        {
            float pixel = Scale * Screen.PixelsPerPoint, lift = Lift * Screen.PixelsPerPoint;
            var window = Screen.Window.Size * Screen.PixelsPerPoint;
            return picture => Of(picture, new(MathF.Round(window.X), MathF.Round(window.Y)), pixel, lift);
        }
    }

    /// <summary>Whether a part of the picture is all that this window shows of it.</summary>
    public bool IsIn(Rect part) => part.X <= Part.X + 1 && part.Right >= Part.Right - 1 && part.Y <= Part.Y + 1 && part.Top >= Part.Top - 1;

    private static SceneFrame Of(Vector2 picture, Vector2 window, float pixel, float lift)
    {
        // Whole pixels of the window: then each of the texture's falls on one of them. One more on each side, for what was rounded.
        var beside = (window - picture * pixel) / 2 + new Vector2(0, lift);
        var from = Vector2.Max(-Vector2.One, new(MathF.Ceiling(beside.X), MathF.Ceiling(beside.Y)));
        var end = beside + picture * pixel;
        var to = Vector2.Min(window + Vector2.One, new(MathF.Floor(end.X), MathF.Floor(end.Y)));
        var part = Rect.FromCorners((from - beside) / pixel, (to - beside) / pixel);
        // What the picture hasn't got, no texture needs to hold.
        var pixels = part.Size * MathF.Min(1, pixel);
        return new(part, Math.Max(1, (int)MathF.Round(pixels.X)), Math.Max(1, (int)MathF.Round(pixels.Y)));
    }
}
