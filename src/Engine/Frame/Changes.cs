namespace QuietPieces.Engine;

/// <summary>Remembers whether anything visible changed. Without a change no frame is drawn.</summary>
internal static class Changes
{
    private static bool _pending = true;

    static Changes() => Statics.OnReset(() => Pending = true);

    /// <summary>The picture on the screen is out of date. The setter doesn't know where, so that is everywhere.</summary>
    public static bool Pending
    {
        get => _pending;
        set
        {
            _pending = value;
            if (value) Everything = ++Version;
        }
    }

    /// <summary>Grows with each change, so that what was worked out from the scene knows when it is old.</summary>
    public static int Version { get; private set; }

    /// <summary>The version of the last change that may have been anywhere.</summary>
    public static int Everything { get; private set; }

    /// <summary>Grows when the order of drawing may be another one.</summary>
    public static int Order { get; private set; }

    /// <summary>Something about this object changed that can be seen if the object can.</summary>
    public static void Mark(SceneObject o)
    {
        if (!o.ActiveInScene) return;
        o.ChangedAt = ++Version;
        _pending = true;
    }

    /// <summary>It came, went, or changed its place among the others, or something on it did.</summary>
    public static void MarkOrder(SceneObject o)
    {
        if (o.ActiveInScene) MarkOrder();
    }

    public static void MarkOrder()
    {
        Order++;
        Pending = true;
    }

    /// <summary>The children of this object have come, gone, or changed their order or activity.</summary>
    public static void Children(SceneObject? parent)
    {
        if (parent is not null) LayoutPass.ChildrenChanged(parent);
    }
}
