namespace QuietPieces.Game.Gallery;

/// <summary>In a window that is wider than the canvas, a row that goes on to one side fades into the page there, and ends.</summary>
public sealed class StripEdges : Component
{
    [Setting] public SceneObject _left = null!;
    [Setting] public SceneObject _right = null!;

    /// <summary>Reach so far above and below a row.</summary>
    private const float Shadows = 100;
    private ScrollRectFaster _scroll = null!;

    /// <summary>Over a strip of this height, so far below the top of its row.</summary>
    internal static void Build(SceneObject row, float top, float height)
    {
        var left = row.Child("Left").Size(PageEdge.Way, height).At(Anchor.TopLeft, 0, -top).FadesIntoPage(PageSides.Left);
        var right = row.Child("Right").Size(PageEdge.Way, height).At(Anchor.TopRight, 0, -top).FadesIntoPage(PageSides.Right);
        row.With<StripEdges>(s => (s._left, s._right) = (left, right))
            .With<RectMask>(static m => m.Beyond = new Edges(0, Shadows, 0, Shadows));
    }

    public void Init(ScrollRectFaster scroll)
    {
        _scroll = scroll;
        scroll.ValueChanged += _ => Show();
        Show();
    }

    protected override void OnEnable()
    {
        Screen.WindowChanged += Cut;
        Cut();
    }

    protected override void OnDisable() => Screen.WindowChanged -= Cut;

    /// <summary>On the canvas alone the window's edges cut it.</summary>
    private void Cut() => Owner.Part<RectMask>().Enabled = Screen.Window.Width > Screen.Width;

    /// <summary>A row that has room in another window has no edge there.</summary>
    protected override void OnRectChanged()
    {
        if (_scroll != null) Show();
    }

    private void Show()
    {
        float hidden = -_scroll.Content.AnchoredPosition.X;
        _left.Active = hidden > 1;
        _right.Active = _scroll.Content.Rect.Width - hidden > _scroll.Transform.Rect.Width + 1;
    }
}
