namespace QuietPieces.Game.Gallery;

/// <summary>Where a photo lies behind the square frame. Places run from the middle of the frame, y up.</summary>
internal sealed class OwnPicFrame(int width, int height, float side)
{
    private const float MaxZoomScale = 4;
    private const float MinZoomSacle = 0.6f;

    /// <summary>Rounding leaves a hair of the frame empty; that can't be seen.</summary>
    private const float Tolerance = 0.5f;
    private const float Rounding = 0.01f;

    /// <summary>The shorter side fills the frame.</summary>
    private readonly Vector2 _fitted = new Vector2(width, height) * (side / Math.Min(width, height));

    /// <summary>Before its turns.</summary>
    public Vector2 Size { get; set; } = new Vector2(width, height) * (side / Math.Min(width, height));

    /// <summary>Of its middle.</summary>
    public Vector2 Place { get; set; }

    /// <summary>Quarters of a circle to the left, from 0 to 3.</summary>
    public int Turns { get; private set; }

    public float Zoom => Size.X / _fitted.X;

    private bool FrameNotFilled => Vector2.Distance(Place, Nearest()) > Tolerance || MathF.Min(Size.X, Size.Y) < side - Tolerance;

    private Vector2 Extent => Turns % 2 == 0 ? Size : new Vector2(Size.Y, Size.X);

    /// <summary>What lies at this place stays there.</summary>
    public void ScaleTo(Vector2 focus, float zoom)
    {
        zoom = Math.Clamp(zoom, MinZoomSacle, MaxZoomScale);
        Place += (1 - zoom / Zoom) * (focus - Place);
        Size = _fitted * zoom;
    }

    /// <summary>The shortest way to where it fills the frame, and no smaller than that.</summary>
    public void BoundaryPosLimit()
    {
        if (!FrameNotFilled) return;
        if (Zoom < 1) ScaleTo(default, 1);
        Place = Nearest();
    }

    /// <summary>About the middle of the frame: what was in it stays in it.</summary>
    public void Turn(int quarters)
    {
        for (int i = (quarters & 3); i > 0; i--) Place = new Vector2(-Place.Y, Place.X);
        Turns = (Turns + quarters) & 3;
    }

    public void Reset() => (Size, Place, Turns) = (_fitted, default, 0);

    /// <summary>What is in the frame, in pixels of the turned photo.</summary>
    public RectInt Cut()
    {
        float scale = Size.X / width;
        int cut = Math.Min((int)(side / scale + Rounding), Math.Min(width, height));
        var corner = (Extent / 2 - Place - new Vector2(side / 2)) / scale;
        var (across, up) = Turns % 2 == 0 ? (width, height) : (height, width);
        int x = Math.Clamp((int)(corner.X + Rounding), 0, across - cut), y = Math.Clamp((int)(corner.Y + Rounding), 0, up - cut);
        return new RectInt(x, y, cut, cut);
    }

    private Vector2 Nearest()
    {
        var room = Vector2.Max((Extent - new Vector2(side)) / 2, default);
        return Vector2.Clamp(Place, -room, room);
    }
}
