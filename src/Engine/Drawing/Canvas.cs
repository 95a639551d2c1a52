namespace QuietPieces.Engine;

/// <summary>A sheet of the drawing order, where it overrides sorting. Layers: Default, then Popup, then Top.</summary>
public sealed class Canvas : Component
{
    [Setting] private bool _overrideSorting;
    [Setting] private string _layer = "Default";
    [Setting] private int _order;
    [Setting] private bool _bleeds;

    public bool OverrideSorting
    {
        get => _overrideSorting;
        set => Visible.SetOrder(this, ref _overrideSorting, value);
    }

    public string Layer
    {
        get => _layer;
        set => Visible.SetOrder(this, ref _layer, value);
    }

    public int Order
    {
        get => _order;
        set => Visible.SetOrder(this, ref _order, value);
    }

    /// <summary>What hangs on it, on canvases below it too, is cut at the edge of the window and not at that of the virtual screen.</summary>
    public bool Bleeds
    {
        get => _bleeds;
        set => Visible.SetOrder(this, ref _bleeds, value);
    }

    internal static int Rank(string layer) => layer switch
    {
        "Popup" => 1,
        "Top" => 2,
        _ => 0,
    };
}
