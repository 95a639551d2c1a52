namespace QuietPieces.Engine;

/// <summary>Cuts drawing and touches of everything below it.</summary>
public sealed class RectMask : Component
{
    [Setting] private float _radius;
    [Setting] private Edges _beyond;

    /// <summary>Of its corners.</summary>
    public float Radius
    {
        get => _radius;
        set => Visible.Set(this, ref _radius, value);
    }

    /// <summary>It cuts so far outside its rectangle.</summary>
    public Edges Beyond
    {
        get => _beyond;
        set => Visible.Set(this, ref _beyond, value);
    }

    /// <summary>What it leaves, in own units.</summary>
    internal Rect Area
    {
        get
        {
            var own = Transform.Rect;
            return new Rect(own.X - _beyond.Left, own.Y - _beyond.Bottom, own.Width + _beyond.Left + _beyond.Right, own.Height + _beyond.Bottom + _beyond.Top);
        }
    }

    internal bool Contains(Vector2 screen)
    {
        if (!Screen.ToLocal(Transform, screen, out var p)) return false;
        var rect = Area;
        if (!rect.Contains(p)) return false;
        float r = MathF.Min(_radius, MathF.Min(rect.Width, rect.Height) / 2);
        var inside = Vector2.Clamp(p, rect.Min + new Vector2(r), rect.Max - new Vector2(r));
        return Vector2.DistanceSquared(p, inside) <= r * r;
    }
}
