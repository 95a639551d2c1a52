namespace QuietPieces.Engine;

/// <summary>Drives the rectangles of its active children, in their order. Switched off, it leaves everything where it is.</summary>
public abstract class LayoutGroup : Component
{
    [Setting] private Edges _padding;
    [Setting] private Anchor _align = Anchor.TopLeft;
    [Derived] private readonly List<SceneObject> _children = [];

    public Edges Padding
    {
        get => _padding;
        set => Change(ref _padding, value);
    }

    public Anchor Align
    {
        get => _align;
        set => Change(ref _align, value);
    }

    /// <summary>With its padding.</summary>
    internal abstract Vector2 ContentSize();

    /// <summary>True when a child has got another size.</summary>
    internal abstract bool Arrange();

    protected internal override void OnEnable() => LayoutPass.ContentChanged(Owner);

    protected void Change<T>(ref T field, T value)
    {
        if (Visible.Set(this, ref field, value) && Owner is { } owner) LayoutPass.ContentChanged(owner);
    }

    private protected List<SceneObject> Arranged()
    {
        _children.Clear();
        foreach (var child in Owner.ChildList)
        {
            if (child.Active && child.Parts.Element is not { Enabled: true, Ignore: true }) _children.Add(child);
        }

        return _children;
    }

    /// <summary>Puts a child's upper left corner so far from the group's own, y down. A side that is stretched keeps its anchors.</summary>
    private protected static bool Put(SceneObject child, Vector2 corner, Vector2 size, bool keepX, bool keepY)
    {
        var r = child.Transform;
        var before = r.Rect.Size;
        Vector2 min = r.AnchorMin, max = r.AnchorMax, place = r.AnchoredPosition, delta = r.SizeDelta;
        if (!keepX) (min.X, max.X, delta.X, place.X) = (0, 0, size.X, corner.X + size.X * r.Pivot.X);
        if (!keepY) (min.Y, max.Y, delta.Y, place.Y) = (1, 1, size.Y, -corner.Y - size.Y * (1 - r.Pivot.Y));
        (r.AnchorMin, r.AnchorMax, r.SizeDelta, r.AnchoredPosition) = (min, max, delta, place);
        if (Vector2.DistanceSquared(before, r.Rect.Size) < 1e-4f) return false;
        Arranger.Settle(child);
        return true;
    }
}

/// <summary>Children in one row or one column.</summary>
public abstract class LineLayout : LayoutGroup
{
    [Setting] private float _spacing;

    public float Spacing
    {
        get => _spacing;
        set => Change(ref _spacing, value);
    }

    private protected abstract bool Vertical { get; }

    internal override Vector2 ContentSize()
    {
        var children = Arranged();
        float along = Math.Max(0, children.Count - 1) * _spacing, across = 0;
        foreach (var child in children)
        {
            var size = Arranger.Wanted(child);
            along += Vertical ? size.Y : size.X;
            if (!Stretched(child)) across = MathF.Max(across, Vertical ? size.X : size.Y);
        }

        var inner = Vertical ? new Vector2(across, along) : new Vector2(along, across);
        return inner + new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
    }

    internal override bool Arrange()
    {
        var own = Transform.Rect.Size;
        var free = own - ContentSize();
        var align = Align.Fraction();
        var pen = new Vector2(Padding.Left, Padding.Top);
        if (Vertical) pen.Y += free.Y * (1 - align.Y);
        else pen.X += free.X * align.X;
        bool changed = false;
        foreach (var child in Arranged())
        {
            var size = Arranger.Wanted(child);
            var corner = pen;
            if (Vertical) corner.X += (own.X - Padding.Left - Padding.Right - size.X) * align.X;
            else corner.Y += (own.Y - Padding.Top - Padding.Bottom - size.Y) * (1 - align.Y);
            changed |= Put(child, corner, size, keepX: Vertical && Stretched(child), keepY: !Vertical && Stretched(child));
            if (Vertical) pen.Y += size.Y + _spacing;
            else pen.X += size.X + _spacing;
        }

        return changed;
    }

    /// <summary>Across the line it fills the group by its own anchors.</summary>
    private bool Stretched(SceneObject child) => Vertical
        ? child.Transform.AnchorMin.X != child.Transform.AnchorMax.X
        : child.Transform.AnchorMin.Y != child.Transform.AnchorMax.Y;
}

public class VerticalLayout : LineLayout
{
    private protected override bool Vertical => true;
}

public class HorizontalLayout : LineLayout
{
    private protected override bool Vertical => false;
}

/// <summary>Cells of one size, row by row.</summary>
public class GridLayout : LayoutGroup
{
    [Setting] private Vector2 _cellSize = new(100);
    [Setting] private Vector2 _gap;
    [Setting] private int _columns;

    public Vector2 CellSize
    {
        get => _cellSize;
        set => Change(ref _cellSize, value);
    }

    public Vector2 Gap
    {
        get => _gap;
        set => Change(ref _gap, value);
    }

    /// <summary>0: as many as fit.</summary>
    public int Columns
    {
        get => _columns;
        set => Change(ref _columns, value);
    }

    internal override Vector2 ContentSize()
    {
        int count = Arranged().Count, columns = Math.Min(count, ColumnsNow), rows = columns == 0 ? 0 : (count + columns - 1) / columns;
        var cells = new Vector2(columns, rows) * (_cellSize + _gap) - new Vector2(columns > 0 ? _gap.X : 0, rows > 0 ? _gap.Y : 0);
        return cells + new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
    }

    internal override bool Arrange()
    {
        var free = Transform.Rect.Size - ContentSize();
        var align = Align.Fraction();
        var start = new Vector2(Padding.Left + free.X * align.X, Padding.Top + free.Y * (1 - align.Y));
        int columns = Math.Max(1, ColumnsNow), i = 0;
        bool changed = false;
        foreach (var child in Arranged())
        {
            changed |= Put(child, start + new Vector2(i % columns, i / columns) * (_cellSize + _gap), _cellSize, false, false);
            i++;
        }

        return changed;
    }

    private int ColumnsNow => _columns > 0 ? _columns : Math.Max(1, (int)((Transform.Rect.Width - Padding.Left - Padding.Right + _gap.X + 0.01f) / Math.Max(1, _cellSize.X + _gap.X)));
}

/// <summary>What an object asks of the layout group above it.</summary>
public sealed class LayoutElement : Component
{
    [Setting] private float _minWidth;
    [Setting] private float _minHeight;
    [Setting] private float _preferredWidth;
    [Setting] private float _preferredHeight;
    [Setting] private bool _ignore;

    public float MinWidth
    {
        get => _minWidth;
        set => Change(ref _minWidth, value);
    }

    public float MinHeight
    {
        get => _minHeight;
        set => Change(ref _minHeight, value);
    }

    public float PreferredWidth
    {
        get => _preferredWidth;
        set => Change(ref _preferredWidth, value);
    }

    public float PreferredHeight
    {
        get => _preferredHeight;
        set => Change(ref _preferredHeight, value);
    }

    /// <summary>The group neither counts nor moves it.</summary>
    public bool Ignore
    {
        get => _ignore;
        set => Change(ref _ignore, value);
    }

    protected internal override void OnEnable() => LayoutPass.ContentChanged(Owner);

    protected internal override void OnDisable() => LayoutPass.ContentChanged(Owner);

    private void Change<T>(ref T field, T value)
    {
        if (Visible.Set(this, ref field, value) && Owner is { } owner) LayoutPass.ContentChanged(owner);
    }
}

/// <summary>Takes the size of its text, its picture or its layout group.</summary>
public sealed class FitToContent : Component
{
    [Setting] private bool _width;
    [Setting] private bool _height;

    public bool Width
    {
        get => _width;
        set => Change(ref _width, value);
    }

    public bool Height
    {
        get => _height;
        set => Change(ref _height, value);
    }

    protected internal override void OnEnable() => LayoutPass.ContentChanged(Owner);

    private void Change(ref bool field, bool value)
    {
        if (Visible.Set(this, ref field, value) && Owner is { } owner) LayoutPass.ContentChanged(owner);
    }
}

public static class Layout
{
    /// <summary>At once, instead of before the next drawing; on inactive objects too.</summary>
    public static void Rebuild(RectTransform r) => LayoutPass.Rebuild(r.Owner);
}
