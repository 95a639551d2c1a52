namespace QuietPieces.Game.Workbench;

/// <summary>A line between two screen points.</summary>
public readonly record struct LineData(Vector2 StartPos, Vector2 EndPos, Color Color);

/// <summary>Lines over everything, for developers who want to see where something lies. While it is off it keeps none.</summary>
public sealed class DebugDraw : MonoSingleton<DebugDraw>
{
    private const int Order = 872;
    private readonly List<LineData> _lines = [];
    private LineGraphic? _drawing;

    /// <summary>Switching it off forgets the lines.</summary>
    public static bool IsOn
    {
        get => Instance._drawing != null;
        set => Instance.Switch(value);
    }

    public static void Line(Vector2 start, Vector2 end, Color color)
    {
        if (!IsOn) return;
        Instance._lines.Add(new LineData(start, end, color));
        Instance._drawing!.MarkDirty();
    }

    public static void SquarePoint(Vector2 center, int radius, Color color)
    {
        for (int i = 0; i <= 2 * radius; i++) Line(center + new Vector2(-radius, i - radius), center + new Vector2(radius, i - radius), color);
    }

    /// <summary>Its outline.</summary>
    public static void Rect(RectTransform rect, Color color)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        rect.GetWorldCorners(corners);
        for (int i = 0; i < 4; i++) Line(Screen.ToScreen(corners[i]), Screen.ToScreen(corners[(i + 1) % 4]), color);
    }

    private void Switch(bool on)
    {
        if (on == (_drawing != null)) return;
        if (on)
        {
            _drawing = new SceneObject("DebugLines").Stretch().With<Canvas>(static c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", Order)).Child("Lines").Stretch().Add<LineGraphic>();
            (_drawing.Lines, _drawing.RaycastTarget) = (_lines, false);
            return;
        }

        _drawing!.Owner.Parent!.Destroy();
        _drawing = null;
        _lines.Clear();
    }

    private sealed class LineGraphic : Graphic
    {
        private const float Width = 3;

        public List<LineData> Lines { get; set; } = [];

        protected override void BuildMesh(MeshBuilder m)
        {
            var corner = new Vector2(Screen.Width, Screen.Height) / 2;
            foreach (var (from, to, color) in Lines)
            {
                var way = to - from;
                var side = way == Vector2.Zero ? new Vector2(0, Width / 2) : Vector2.Normalize(new Vector2(-way.Y, way.X)) * Width / 2;
                int first = m.Add(from - side - corner, color, Vector2.Zero);
                m.Add(from + side - corner, color, Vector2.Zero);
                m.Add(to + side - corner, color, Vector2.Zero);
                m.Add(to - side - corner, color, Vector2.Zero);
                m.Triangle(first, first + 1, first + 2);
                m.Triangle(first, first + 2, first + 3);
            }
        }
    }
}
