namespace QuietPieces.Engine;

/// <summary>Fades and blocks everything below it.</summary>
public sealed class CanvasGroup : Component
{
    [field: Setting] public float Alpha { get; set; } = 1;

    [field: Setting] public bool TakesTouches { get; set; } = true;

    [field: Setting] public bool IgnoreParents { get; set; }

    /// <summary>Fades the subtree as one picture instead of each graphic by itself.</summary>
    [field: Setting] public bool AsOne { get; set; }
}
