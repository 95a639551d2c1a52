namespace QuietPieces.Engine;

internal enum DrawKind
{
    Graphic,
    Particles,

    /// <summary>What follows up to EndPicture is faded as one picture.</summary>
    BeginPicture,
    EndPicture,
}

/// <summary>One thing to draw or to touch. Masks are numbers in the order's list, -1 is none.</summary>
internal readonly record struct DrawItem(DrawKind Kind, Component? What, Canvas? Canvas, float Alpha, int Mask, bool Touchable);

/// <summary>A mask, the one around it, and what both leave visible, in canvas units from the top left.</summary>
internal readonly record struct MaskItem(RectMask Mask, int Outer, Rect Bounds);

/// <summary>
/// Everything that is active, from back to front. Sheets lie in the order of layer, order and place in the tree;
/// within a sheet a parent lies under its children. Worked out anew only after a change.
/// </summary>
internal static class DrawOrder
{
    private static readonly List<DrawItem> All = [];
    private static readonly List<MaskItem> Cuts = [];
    private static readonly Stack<List<Sheet>> FreeLists = [];
    private static readonly Stack<Sheet> FreeSheets = [];
    private static int _version = -1;
    private static int _place;

    static DrawOrder() => Statics.OnReset(() => (_version, _place) = (-1, 0));

    public static IReadOnlyList<MaskItem> Masks => Cuts;

    public static List<DrawItem> Items
    {
        get
        {
            if (_version == Changes.Version) return All;
            _version = Changes.Version;
            All.Clear();
            Cuts.Clear();
            _place = 0;
            var sheets = TakeList();
            foreach (var root in Scene.RootList) AddSheet(sheets, root, null, 1, -1, true);
            Join(sheets, All);
            return All;
        }
    }

    /// <summary>The order below one object alone, as if nothing were around it.</summary>
    public static void Collect(SceneObject root, List<DrawItem> into)
    {
        var sheets = TakeList();
        AddSheet(sheets, root, null, 1, -1, true);
        Join(sheets, into);
    }

    private static void AddSheet(List<Sheet> sheets, SceneObject root, Canvas? canvas, float alpha, int mask, bool touchable)
    {
        if (!root.ActiveInScene) return;
        var own = root.Parts.Canvas;
        var sheet = TakeSheet();
        sheet.Rank = own is { Enabled: true } ? (Canvas.Rank(own.Layer), own.Order, _place++) : (0, 0, _place++);
        sheets.Add(sheet);
        Walk(root, sheet, sheets, canvas, alpha, mask, touchable);
    }

    private static void Walk(SceneObject o, Sheet sheet, List<Sheet> sheets, Canvas? canvas, float alpha, int mask, bool touchable)
    {
        ref readonly var parts = ref o.Parts;
        if (parts.Canvas is { Enabled: true } own) canvas = own;
        if (parts.Group is { Enabled: true } group)
        {
            if (group.IgnoreParents) (alpha, touchable) = (1, true);
            touchable &= group.TakesTouches;
            if (group.AsOne && group.Alpha < 1)
            {
                sheet.Items.Add(new DrawItem(DrawKind.BeginPicture, group, canvas, alpha * group.Alpha, mask, false));
                var inside = TakeList();
                var first = TakeSheet();
                // Sheets that lay below the group's own stay there.
                first.Rank = sheet.Rank with { Place = _place++ };
                inside.Add(first);
                WalkParts(o, first, inside, canvas, 1, mask, touchable);
                Join(inside, sheet.Items);
                sheet.Items.Add(new DrawItem(DrawKind.EndPicture, null, null, 1, mask, false));
                return;
            }

            alpha *= group.Alpha;
        }

        WalkParts(o, sheet, sheets, canvas, alpha, mask, touchable);
    }

    private static void WalkParts(SceneObject o, Sheet sheet, List<Sheet> sheets, Canvas? canvas, float alpha, int mask, bool touchable)
    {
        ref readonly var parts = ref o.Parts;
        if (parts.Graphic is { Enabled: true } graphic) sheet.Items.Add(new DrawItem(DrawKind.Graphic, graphic, canvas, alpha, mask, touchable && graphic.RaycastTarget));
        if (parts.Particles is { Enabled: true } particles)
        {
            var own = TakeSheet();
            own.Rank = (Canvas.Rank(particles.Layer), particles.Order, _place++);
            own.Items.Add(new DrawItem(DrawKind.Particles, particles, canvas, alpha, mask, false));
            sheets.Add(own);
        }

        if (parts.Mask is { Enabled: true } cut)
        {
            var bounds = Space.ToCanvas(cut.Transform);
            if (mask >= 0) bounds = bounds.Intersect(Cuts[mask].Bounds);
            Cuts.Add(new MaskItem(cut, mask, bounds));
            mask = Cuts.Count - 1;
        }

        foreach (var child in o.ChildList)
        {
            if (!child.ActiveInScene) continue;
            if (child.Parts.Canvas is { Enabled: true, OverrideSorting: true }) AddSheet(sheets, child, canvas, alpha, mask, touchable);
            else Walk(child, sheet, sheets, canvas, alpha, mask, touchable);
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

    private sealed class Sheet
    {
        public readonly List<DrawItem> Items = [];
        public (int Layer, int Order, int Place) Rank;
    }
}
