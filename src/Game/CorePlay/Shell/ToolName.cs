namespace QuietPieces.Game.CorePlay;

/// <summary>Tells what a tool does to a player who rests the pointer on it.</summary>
public sealed class ToolName : Component, IPointerEnter, IPointerExit, IPointerDown
{
    private const float Rest = 0.5f, Seconds = 0.12f;
    private const float Height = 54, Distance = 14, TextSize = 30, Padding = 22, FromEdge = 16;
    [Setting] private string _name = "";

    /// <summary>For tools at the lower edge.</summary>
    [Setting] private bool _isAbove;
    private Routine? _waiting;
    private CanvasGroup? _label;

    public void Init(string name, bool above = false) => (_name, _isAbove) = (name, above);

    public void OnPointerEnter(PointerEvent e)
    {
        Hide();
        if (e.Pressed is null) _waiting = Later.After(Rest, Show, Owner);
    }

    public void OnPointerExit(PointerEvent e) => Hide();

    /// <summary>Who clicks knows.</summary>
    public void OnPointerDown(PointerEvent e) => Hide();

    protected override void OnDisable() => Hide();

    private void Show()
    {
        var label = _label ??= Build();
        Place(label.Transform);
        label.Owner.Active = true;
        Tween.Kill(label);
        label.FadeTo(1, Seconds);
    }

    private void Hide()
    {
        _waiting?.Stop();
        _waiting = null;
        if (_label is not { Owner.Active: true } label) return;
        Tween.Kill(label);
        label.Alpha = 0;
        label.Owner.Active = false;
    }

    private CanvasGroup Build()
    {
        var box = Owner.Child("Name").Fill(Tokens.Ink.WithAlpha(0.88f), Height / 2).With<CanvasGroup>(static g => (g.Alpha, g.TakesTouches) = (0, false));
        var text = box.Child("Text").Stretch().Text(_name, TextSize, Color.White, 800).Get<Label>()!;
        box.Size(text.PreferredWidth + 2 * Padding, Height);
        return box.Get<CanvasGroup>()!;
    }

    /// <summary>In a column other tools stand above and below it, and the table lies beside it.</summary>
    private void Place(RectTransform box)
    {
        bool inColumn = WideTable.IsOn && Owner.GetInParents<ButtonLayoutPanel>() is not null;
        var side = !inColumn ? new Vector2(0, _isAbove ? 1 : -1) : new Vector2(Screen.ToScreen(Transform.Position).X > Screen.Width / 2f ? -1 : 1, 0);
        var middle = new Vector2(0.5f);
        (box.AnchorMin, box.AnchorMax, box.Pivot) = (middle + side / 2, middle + side / 2, middle - side / 2);
        box.AnchoredPosition = side * Distance;
        // A long word in the corner moves in from the edge.
        var (shown, window) = (Screen.RectOf(box), Screen.Window.Grow(-FromEdge));
        box.AnchoredPosition += new Vector2(Math.Min(0, window.Right - shown.Right) + Math.Max(0, window.X - shown.X), 0);
    }
}
