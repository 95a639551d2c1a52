namespace QuietPieces.Base.Ui;

/// <summary>The object tree that long lists look for.</summary>
public static class ListTemplates
{
    /// <summary>Five notches of the wheel for two rows of pictures.</summary>
    private const float WheelSpeed = 2;

    /// <summary>
    /// Makes this object a scroll view with the child "Viewport/Content", which is returned. Touches between the items reach the list, too.
    /// A list that reaches the edges of the canvas needs no cut of its own.
    /// </summary>
    public static SceneObject ScrollContent<T>(this SceneObject view, bool vertical, bool cut = true) where T : ScrollRectFaster, new()
    {
        var window = view.Child("Viewport").Stretch();
        if (cut) window.With<RectMask>();
        var content = window.Child("Content").Stretch();
        var begin = vertical ? new Vector2(0, 1) : Vector2.Zero;
        (content.Transform.AnchorMin, content.Transform.AnchorMax) = (begin, vertical ? Vector2.One : new Vector2(0, 1));
        content.Transform.Pivot = vertical ? new Vector2(0.5f, 1) : new Vector2(0, 0.5f);
        // Beside a list that reaches the edges of the canvas, a wheel moves it as well.
        view.With<Empty4Raycast>(e => e.Bleeds = vertical).With<T>(s =>
        {
            (s.Content, s.Viewport, s.Vertical, s.Horizontal) = (content.Transform, window.Transform, vertical, !vertical);
            if (vertical) s.ScrollSensitivity = WheelSpeed;
            if (s is VHScrollRect strip) strip.isVertical = vertical;
        });
        return content;
    }

    /// <summary>
    /// Makes this object as wide as lists of pictures are in this window, and keeps it so: in the middle of its parent, drawn and touched beyond
    /// the canvas. For a page of pictures, or the part of a page that belongs to them. What lies in it hangs on its edges.
    /// </summary>
    public static SceneObject PageWide(this SceneObject o) => o.With<Canvas>(static c => c.Bleeds = true).With<Raycaster>().With<PageWide>();

    /// <summary>A page of its own for a list of pictures, with its ground.</summary>
    public static SceneObject PicturePage(this SceneObject page)
    {
        page.Stretch().PageWide();
        // As wide as the canvas: only so it takes the paper beside it along when the page slides.
        var ground = page.Child("Ground").Size(Screen.Width, 0).PaperLook(pictures: true);
        (ground.Transform.AnchorMin, ground.Transform.AnchorMax) = (new Vector2(0.5f, 0), new Vector2(0.5f, 1));
        return page;
    }

    /// <summary>A row of a list that scrolls down, as wide as the list is in this window.</summary>
    public static SceneObject Row(this SceneObject o, float height)
    {
        var r = o.Transform;
        (r.AnchorMin, r.AnchorMax, r.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0, 1));
        (r.SizeDelta, r.AnchoredPosition) = (new Vector2(0, height), Vector2.Zero);
        return o;
    }
}
