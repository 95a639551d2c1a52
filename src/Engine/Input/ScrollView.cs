namespace QuietPieces.Engine;

public enum MovementKind
{
    Free,
    Elastic,
    Clamped,
}

/// <summary>Moves its content by drag and wheel, and lets it run on.</summary>
public class ScrollView : Component, IBeginDrag, IDrag, IEndDrag, IScroll
{
    public event Action<Vector2>? ValueChanged;

    [field: Setting] public RectTransform Content { get; set; } = null!;

    [field: Setting] public RectTransform Viewport { get; set; } = null!;

    [field: Setting] public bool Horizontal { get; set; } = true;

    [field: Setting] public bool Vertical { get; set; } = true;

    [field: Setting] public bool Inertia { get; set; } = true;

    [field: Setting] public MovementKind Movement { get; set; } = MovementKind.Elastic;

    [field: Setting] public float Elasticity { get; set; } = 0.1f;

    [field: Setting] public float DecelerationRate { get; set; } = 0.135f;

    [field: Setting] public float ScrollSensitivity { get; set; } = 1;

    [field: Setting] public float ScrollFactor { get; set; } = 1;

    public Vector2 Velocity { get; set; }

    public Vector2 NormalizedPosition { get; set; }

    public void StopMovement() => ValueChanged?.Invoke(default);

    public virtual void OnBeginDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnEndDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnScroll(PointerEvent e) => throw new NotImplementedException();

    /// <summary>The velocity with which a released content goes on.</summary>
    protected virtual Vector2 OnRelease(Vector2 velocity) => velocity;
}
