namespace QuietPieces.Engine;

/// <summary>Place, size, scale and rotation of a scene object, relative to its parent's rectangle. Always right at once, on inactive objects too.</summary>
public sealed partial class RectTransform : EngineObject
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100);
    private Vector2 _localScale = Vector2.One;
    private float _localRotation;

    // Worked out from the above when asked for. A valid one has valid parents, so one walk down can stop at the first invalid one.
    private bool _valid;
    private Vector2 _size;
    private Vector2 _localPosition;
    private Matrix3x2 _localToWorld;
    private Matrix3x2 _worldToLocal;
    private bool _inverseValid;

    internal RectTransform(SceneObject owner) => Owner = owner;

    /// <summary>Something moved or changed its size since this was last cleared.</summary>
    internal static bool AnyMoved { get; set; } = true;

    public SceneObject Owner { get; }

    public override string Name
    {
        get => Owner.Name;
        set => Owner.Name = value;
    }

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Resize(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Resize(ref _anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>From the anchors' reference point to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set => Set(ref _anchoredPosition, value);
    }

    /// <summary>The size beyond what the anchors give.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Resize(ref _sizeDelta, value);
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var change = value - OffsetMin;
            AnchoredPosition = _anchoredPosition + change * (Vector2.One - _pivot);
            SizeDelta = _sizeDelta - change;
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var change = value - OffsetMax;
            AnchoredPosition = _anchoredPosition + change * _pivot;
            SizeDelta = _sizeDelta + change;
        }
    }

    /// <summary>In its own units, relative to the pivot.</summary>
    public Rect Rect
    {
        get
        {
            Validate();
            return new Rect(-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y);
        }
    }

    /// <summary>From the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            Validate();
            return _localPosition;
        }
        set => AnchoredPosition = value - AnchorPoint(ParentRect);
    }

    public Vector2 LocalScale
    {
        get => _localScale;
        set => Set(ref _localScale, value);
    }

    /// <summary>Degrees, counter-clockwise. May pass 360.</summary>
    public float LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value) return;
            _localRotation = value;
            Invalidate();
        }
    }

    /// <summary>Place of the pivot in world space.</summary>
    public Vector2 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Vector2.Transform(value, ParentWorldToLocal);
    }

    public float Rotation
    {
        get
        {
            float sum = 0;
            for (var at = Owner; at is not null; at = at.Parent) sum += at.Transform._localRotation;
            return sum;
        }
        set => LocalRotation = value - (Rotation - _localRotation);
    }

    public Matrix3x2 LocalToWorld
    {
        get
        {
            Validate();
            return _localToWorld;
        }
    }

    public Matrix3x2 WorldToLocal
    {
        get
        {
            Validate();
            if (_inverseValid) return _worldToLocal;
            _inverseValid = true;
            // A scale of zero has no way back; everything then lies on the pivot.
            if (!Matrix3x2.Invert(_localToWorld, out _worldToLocal)) _worldToLocal = default;
            return _worldToLocal;
        }
    }

    private Rect ParentRect => Owner.Parent?.Transform.Rect ?? Screen.RootRect;

    private Matrix3x2 ParentWorldToLocal => Owner.Parent?.Transform.WorldToLocal ?? Screen.WorldToRoot;

    private Matrix3x2 ParentLocalToWorld => Owner.Parent?.Transform.LocalToWorld ?? Screen.RootToWorld;

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector2> four)
    {
        var rect = Rect;
        four[0] = Vector2.Transform(rect.Min, _localToWorld);
        four[1] = Vector2.Transform(new Vector2(rect.X, rect.Top), _localToWorld);
        four[2] = Vector2.Transform(rect.Max, _localToWorld);
        four[3] = Vector2.Transform(new Vector2(rect.Right, rect.Y), _localToWorld);
    }

    internal void MarkDestroyed() => IsDestroyed = true;

    internal void Invalidate()
    {
        Changes.Mark(Owner);
        AnyMoved = true;
        Forget();
    }

    internal void CopyFrom(RectTransform other)
    {
        _anchorMin = other._anchorMin;
        _anchorMax = other._anchorMax;
        _pivot = other._pivot;
        _anchoredPosition = other._anchoredPosition;
        _sizeDelta = other._sizeDelta;
        _localScale = other._localScale;
        _localRotation = other._localRotation;
        Invalidate();
    }

    internal (Vector2 Position, float Rotation, Matrix3x2 World) TakePlace() => (Position, Rotation, LocalToWorld);

    /// <summary>Back to where it was seen, under a new parent.</summary>
    internal void PutPlace((Vector2 Position, float Rotation, Matrix3x2 World) place)
    {
        Position = place.Position;
        Rotation = place.Rotation;
        var parent = ParentLocalToWorld;
        LocalScale = new Vector2(Along(place.World.M11, place.World.M12), Along(place.World.M21, place.World.M22))
            / new Vector2(Along(parent.M11, parent.M12), Along(parent.M21, parent.M22)) * new Vector2(MathF.Sign(_localScale.X), MathF.Sign(_localScale.Y));

        static float Along(float x, float y) => MathF.Sqrt(x * x + y * y);
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Invalidate();
    }

    private void Resize(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Invalidate();
        LayoutPass.SizeChanged(Owner);
    }

    private void Forget()
    {
        if (!_valid) return;
        _valid = false;
        foreach (var child in Owner.ChildList) child.Transform.Forget();
    }

    private Vector2 AnchorPoint(Rect parent) => parent.Min + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * parent.Size;

    private void Validate()
    {
        if (_valid) return;
        var parent = ParentRect;
        _size = parent.Size * (_anchorMax - _anchorMin) + _sizeDelta;
        _localPosition = AnchorPoint(parent) + _anchoredPosition;
        var local = _localRotation == 0
            ? new Matrix3x2(_localScale.X, 0, 0, _localScale.Y, _localPosition.X, _localPosition.Y)
            : Turned();
        _localToWorld = local * ParentLocalToWorld;
        _inverseValid = false;
        _valid = true;

        Matrix3x2 Turned()
        {
            var (sin, cos) = MathF.SinCos(_localRotation * MathF.PI / 180);
            return new Matrix3x2(cos * _localScale.X, sin * _localScale.X, -sin * _localScale.Y, cos * _localScale.Y, _localPosition.X, _localPosition.Y);
        }
    }
}
