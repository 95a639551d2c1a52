namespace QuietPieces.Engine;

/// <summary>Drives the rectangles of its active children. Switched off, it leaves everything where it is.</summary>
public abstract class LayoutGroup : Component
{
    [field: Setting] public Edges Padding { get; set; }

    [field: Setting] public Anchor Align { get; set; } = Anchor.TopLeft;
}

public class VerticalLayout : LayoutGroup
{
    [field: Setting] public float Spacing { get; set; }
}

public class HorizontalLayout : LayoutGroup
{
    [field: Setting] public float Spacing { get; set; }
}

public class GridLayout : LayoutGroup
{
    [field: Setting] public Vector2 CellSize { get; set; } = new(100);

    [field: Setting] public Vector2 Gap { get; set; }

    [field: Setting] public int Columns { get; set; }
}

/// <summary>What an object asks of the layout group above it.</summary>
public sealed class LayoutElement : Component
{
    [field: Setting] public float MinWidth { get; set; }

    [field: Setting] public float MinHeight { get; set; }

    [field: Setting] public float PreferredWidth { get; set; }

    [field: Setting] public float PreferredHeight { get; set; }

    [field: Setting] public bool Ignore { get; set; }
}

/// <summary>Takes the size of its text or of its layout group.</summary>
public sealed class FitToContent : Component
{
    [field: Setting] public bool Width { get; set; }

    [field: Setting] public bool Height { get; set; }
}

public static class Layout
{
    /// <summary>At once, instead of before the next drawing.</summary>
    public static void Rebuild(RectTransform r) => throw new NotImplementedException();
}
