namespace QuietPieces.Engine;

internal enum DrawKind
{
    Graphic,
    Particles,

    /// <summary>What follows up to EndPicture is faded as one picture.</summary>
    BeginPicture,
    EndPicture,
}

/// <summary>One thing to draw or to touch. Groups and masks are numbers in the order's lists, -1 is none. Bleeds: its canvas does.</summary>
internal readonly record struct DrawItem(DrawKind Kind, Component? What, Canvas? Canvas, int Group, int Mask, bool Touchable, bool Bleeds);

/// <summary>
/// Everything that is active, from back to front. Sheets lie in the order of layer, order and place in the tree; within a sheet a parent lies under its children.
/// Worked out anew only when something came, went or changed its place among the others. What merely moves or fades is read when it is drawn.
/// </summary>
internal sealed class DrawOrder
{
    private static readonly DrawOrder Whole = new();
    private static readonly Stack<List<Sheet>> FreeLists = [];
    private static readonly Stack<Sheet> FreeSheets = [];
    private readonly List<(CanvasGroup Group, int Outer, float Alpha)> _groups = [];
    private readonly List<(RectMask Mask, int Outer, Rect Bounds)> _masks = [];
    private int _version = -1;
    private int _place;

    static DrawOrder() => Statics.OnReset(static () => Whole.Begin(-1));

    /// <summary>Of the whole scene, up to date.</summary>
    public static DrawOrder OfScene
    {
        get
        {
            if (Whole._version == Changes.Order) return Whole;
            Whole.Begin(Changes.Order);
            var sheets = TakeList();
            foreach (var root in Scene.RootList) Whole.AddSheet(sheets, root, new Around(null, -1, -1, true, false));
            Join(sheets, Whole.Items);
            return Whole;
        }
    }

    public List<DrawItem> Items { get; } = [];

    /// <summary>The order below one object alone, as if nothing were around it.</summary>
    public static DrawOrder Of(SceneObject root)
    {
        var order = new DrawOrder();
        var sheets = TakeList();
        order.AddSheet(sheets, root, new Around(null, -1, -1, true, false));
        Join(sheets, order.Items);
        return order;
    }

    /// <summary>Reads how far groups have faded and where masks are. Before each drawing.</summary>
    public void Refresh()
    {
        for (int i = 0; i < _groups.Count; i++)
        {
            var (group, outer, _) = _groups[i];
            _groups[i] = (group, outer, AlphaOf(outer) * group.Alpha);
        }

        for (int i = 0; i < _masks.Count; i++)
        {
            var (mask, outer, _) = _masks[i];
            var bounds = Space.Box(mask.Area, Space.ToCanvas(mask.Transform.LocalToWorld));
            _masks[i] = (mask, outer, outer < 0 ? bounds : bounds.Intersect(_masks[outer].Bounds));
        }
    }

    /// <summary>Of a group and all around it.</summary>
    public float AlphaOf(int group) => group < 0 ? 1 : _groups[group].Alpha;

    /// <summary>What a mask and all around it leave visible, in canvas units from the top left.</summary>
    public Rect BoundsOf(int mask) => _masks[mask].Bounds;

    public RectMask MaskOf(int mask) => _masks[mask].Mask;

    public int MaskCount => _masks.Count;

    /// <summary>The mask around this one.</summary>
    public int OuterMask(int mask) => _masks[mask].Outer;

    private void Begin(int version)
    {
        (_version, _place) = (version, 0);
        Items.Clear();
        _groups.Clear();
        _masks.Clear();
    }

    private void AddSheet(List<Sheet> sheets, SceneObject root, in Around around)
    {
        if (!root.ActiveInScene) return;
        var own = root.Parts.Canvas;
        var sheet = TakeSheet();
        sheet.Rank = own is { Enabled: true } ? (Canvas.Rank(own.Layer), own.Order, _place++) : (0, 0, _place++);
        sheets.Add(sheet);
        Walk(root, sheet, sheets, around);
    }

    private void Walk(SceneObject o, Sheet sheet, List<Sheet> sheets, Around around)
    {
        ref readonly var parts = ref o.Parts;
        if (parts.Canvas is { Enabled: true } own) (around.Canvas, around.Bleeds) = (own, around.Bleeds || own.Bleeds);
        if (parts.Group is { Enabled: true } group)
        {
            if (group.IgnoreParents) (around.Group, around.Touchable) = (-1, true);
            around.Touchable &= group.TakesTouches;
            _groups.Add((group, around.Group, 1));
            around.Group = _groups.Count - 1;
            if (group.IsPicture)
            {
                sheet.Items.Add(new DrawItem(DrawKind.BeginPicture, group, around.Canvas, around.Group, around.Mask, false, around.Bleeds));
                var inside = TakeList();
                var first = TakeSheet();
                // Sheets that lay below the group's own stay there.
                first.Rank = sheet.Rank with { Place = _place++ };
                inside.Add(first);
                WalkParts(o, first, inside, around with { Group = -1 });
                Join(inside, sheet.Items);
                sheet.Items.Add(new DrawItem(DrawKind.EndPicture, null, null, -1, around.Mask, false, around.Bleeds));
                return;
            }
        }

        WalkParts(o, sheet, sheets, around);
    }

    private void WalkParts(SceneObject o, Sheet sheet, List<Sheet> sheets, Around around)
    {
        ref readonly var parts = ref o.Parts;
        if (parts.Graphic is { Enabled: true } graphic) sheet.Items.Add(around.Item(DrawKind.Graphic, graphic, graphic.RaycastTarget));
        if (parts.Particles is { Enabled: true } particles)
        {
            var own = TakeSheet();
            own.Rank = (Canvas.Rank(particles.Layer), particles.Order, _place++);
            own.Items.Add(around.Item(DrawKind.Particles, particles, touchable: false));
            sheets.Add(own);
        }

        if (parts.Mask is { Enabled: true } cut)
        {
            _masks.Add((cut, around.Mask, default));
            around.Mask = _masks.Count - 1;
        }

        foreach (var child in o.ChildList)
        {
            if (!child.ActiveInScene) continue;
            if (child.Parts.Canvas is { Enabled: true, OverrideSorting: true }) AddSheet(sheets, child, around);
            else Walk(child, sheet, sheets, around);
        }
    }

    private static void Join(List<Sheet> sheets, List<DrawItem> into)
    {
        sheets.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        foreach (var sheet in sheets)
        {
            into.AddRange(sheet.Items);
            sheet.Items.Clear();
            FreeSheets.Push(sheet);
        }

        sheets.Clear();
        FreeLists.Push(sheets);
    }

    private static List<Sheet> TakeList() => FreeLists.Count > 0 ? FreeLists.Pop() : [];

    private static Sheet TakeSheet() => FreeSheets.Count > 0 ? FreeSheets.Pop() : new Sheet();

    /// <summary>What the objects above an object mean for it.</summary>
    private record struct Around(Canvas? Canvas, int Group, int Mask, bool Touchable, bool Bleeds)
    {
        public readonly DrawItem Item(DrawKind kind, Component what, bool touchable) => new(kind, what, Canvas, Group, Mask, Touchable && touchable, Bleeds);
    }

    private sealed class Sheet
    {
        public readonly List<DrawItem> Items = [];
        public (int Layer, int Order, int Place) Rank;
    }
}
