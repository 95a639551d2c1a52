namespace QuietPieces.Engine;

/// <summary>Layout groups, texts and meshes that are out of date, just before drawing.</summary>
internal static class LayoutPass
{
    /// <summary>Layouts that change one another for ever are cut off here.</summary>
    private const int MostRounds = 8;
    private static readonly HashSet<SceneObject> Stale = [];
    private static readonly List<SceneObject> Round = [];
    private static bool _running;

    static LayoutPass() => Statics.OnReset(Stale.Clear);

    public static void Run()
    {
        // Who hears of a new size may ask for another one, and the page mustn't be seen in between.
        for (int round = 0; round < MostRounds && (Stale.Count > 0 || RectTransform.AnyMoved); round++)
        {
            Round.Clear();
            Round.AddRange(Stale);
            Stale.Clear();
            foreach (var o in Round)
            {
                if (o.ActiveInScene) Settle(o);
            }

            Callbacks.RunRectChanges();
        }

        Meshes.Build();
    }

    /// <summary>At once; the groups around it follow before the next drawing.</summary>
    public static void Rebuild(SceneObject o)
    {
        var before = o.Transform.Rect.Size;
        Settle(o);
        if (o.Transform.Rect.Size != before) ContentChanged(o);
    }

    /// <summary>Its own size: what is stretched within it changes, too.</summary>
    public static void SizeChanged(SceneObject o)
    {
        if (_running) return;
        ContentChanged(o);
        foreach (var child in o.ChildList)
        {
            if (child.Transform.AnchorMin != child.Transform.AnchorMax) SizeChanged(child);
        }
    }

    /// <summary>The children of this object have come, gone, or changed their order or activity.</summary>
    public static void ChildrenChanged(SceneObject parent) => Ask(parent);

    /// <summary>A text, or what else gives this object its size.</summary>
    public static void ContentChanged(SceneObject o)
    {
        Ask(o);
        if (o.Parent is { } parent) Ask(parent);
    }

    /// <summary>Asks for the outermost object whose size may depend on this one.</summary>
    private static void Ask(SceneObject o)
    {
        if (_running || !IsLaidOut(o)) return;
        while (o.Parent is { } parent && IsLaidOut(parent)) o = parent;
        if (Stale.Add(o)) Changes.Mark(o);
    }

    private static void Settle(SceneObject o)
    {
        bool outermost = !_running;
        _running = true;
        try
        {
            Arranger.Settle(o);
        }
        finally
        {
            if (outermost) _running = false;
        }
    }

    private static bool IsLaidOut(SceneObject o) => o.Parts.Layout is not null || o.Parts.Fit is not null;
}
