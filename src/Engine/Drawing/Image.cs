namespace QuietPieces.Engine;

public enum ImageKind
{
    Simple,
    Sliced,
    Tiled,
    Filled,
}

public enum FillKind
{
    Horizontal,
    Vertical,
    Round,
}

/// <summary>A sprite, or a filled rectangle without one.</summary>
public class Image : Graphic
{
    [field: Setting] public Sprite? Sprite { get; set; }

    [field: Setting] public Sprite? OverrideSprite { get; set; }

    [field: Setting] public ImageKind Kind { get; set; }

    [field: Setting] public FillKind Fill { get; set; }

    [field: Setting] public float FillAmount { get; set; } = 1;

    [field: Setting] public float Radius { get; set; }

    /// <summary>Where it reaches the edge of the canvas, it is drawn on to the edge of the window.</summary>
    [field: Setting] public bool Bleeds { get; set; }

    public void SetNativeSize() => throw new NotImplementedException();
}

/// <summary>A texture, or a part of it.</summary>
public class RawImage : Graphic
{
    [field: Setting] public Texture? Texture { get; set; }

    /// <summary>The part that shows, as fractions from the lower left corner.</summary>
    [field: Setting] public Rect Uv { get; set; } = new(0, 0, 1, 1);
}
