namespace QuietPieces.Engine;

/// <summary>Works out what objects want to measure, and gives them places.</summary>
internal static class Arranger
{
    /// <summary>Brings an object and the groups below it to rest, from the inside out.</summary>
    public static void Settle(SceneObject o)
    {
        foreach (var child in o.ChildList)
        {
            if (child.Active) Settle(child);
        }

        var layout = o.Parts.Layout is { Enabled: true } own ? own : null;
        var before = o.Transform.Rect.Size;
        if (o.Parts.Fit is { Enabled: true, Width: true }) SetWidth(o.Transform, Content(o).X);
        // Another width wraps texts anew, and so gives other heights.
        if (o.Transform.Rect.Width != before.X) SettleStretched(o);
        // A child that gets another size settles again, and the others make room for it.
        if (layout is not null && layout.Arrange()) layout.Arrange();
        if (o.Parts.Fit is not { Enabled: true, Height: true }) return;
        SetHeight(o.Transform, Content(o).Y);
        if (o.Transform.Rect.Height == before.Y) return;
        SettleStretched(o);
        layout?.Arrange();
    }

    private static void SettleStretched(SceneObject o)
    {
        foreach (var child in o.ChildList)
        {
            if (child.Active && child.Transform.AnchorMin != child.Transform.AnchorMax) Settle(child);
        }
    }

    /// <summary>What the object wants to measure, at its present width.</summary>
    public static Vector2 Wanted(SceneObject o)
    {
        var size = o.Transform.Rect.Size;
        if (o.Parts.Element is { Enabled: true } element)
        {
            if (element.PreferredWidth > 0) size.X = element.PreferredWidth;
            if (element.PreferredHeight > 0) size.Y = element.PreferredHeight;
            size = Vector2.Max(size, new Vector2(element.MinWidth, element.MinHeight));
        }

        return size;
    }

    private static Vector2 Content(SceneObject o)
    {
        if (o.Parts.Layout is { Enabled: true } layout) return layout.ContentSize();
        return o.Parts.Graphic switch
        {
            Label label => new Vector2(label.PreferredWidth, label.PreferredHeight),
            Image { Shown: { } sprite } => sprite.Rect.Size,
            _ => o.Transform.Rect.Size,
        };
    }

    public static void SetWidth(RectTransform r, float width) => r.SizeDelta = r.SizeDelta with { X = r.SizeDelta.X + width - r.Rect.Width };

    public static void SetHeight(RectTransform r, float height) => r.SizeDelta = r.SizeDelta with { Y = r.SizeDelta.Y + height - r.Rect.Height };
}
