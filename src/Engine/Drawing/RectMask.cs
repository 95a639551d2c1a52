namespace QuietPieces.Engine;

/// <summary>Cuts drawing and touches of everything below it.</summary>
public sealed class RectMask : Component
{
    [field: Setting] public float Radius { get; set; }
}
