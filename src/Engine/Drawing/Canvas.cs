namespace QuietPieces.Engine;

/// <summary>A sheet of the drawing order, where it overrides sorting. Layers: Default, then Popup, then Top.</summary>
public sealed class Canvas : Component
{
    [field: Setting] public bool OverrideSorting { get; set; }

    [field: Setting] public string Layer { get; set; } = "Default";

    [field: Setting] public int Order { get; set; }
}
