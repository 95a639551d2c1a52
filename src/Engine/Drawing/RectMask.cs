namespace QuietPieces.Engine;

/// <summary>Cuts drawing and touches of everything below it.</summary>
public sealed class RectMask : Component
{
    [Setting] private float _radius;

    /// <summary>Of its corners.</summary>
    public float Radius
    {
        get => _radius;
        set => Visible.Set(this, ref _radius, value);
    }

    internal bool Contains(Vector2 screen)
    {
        if (!Screen.ToLocal(Transform, screen, out var p)) return false;
        var rect = Transform.Rect;
        if (!rect.Contains(p)) return false;
        float r = MathF.Min(_radius, MathF.Min(rect.Width, rect.Height) / 2);
        var inside = Vector2.Clamp(p, rect.Min + new Vector2(r), rect.Max - new Vector2(r));
        return Vector2.DistanceSquared(p, inside) <= r * r;
    }
}
