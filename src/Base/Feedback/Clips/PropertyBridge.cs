namespace QuietPieces.Base.Feedback;

/// <summary>Carries the values of a curve to one number of a property.</summary>
public abstract partial class PropertyBridge(int index)
{
    private DoTweenClipCurve? _curve;

    /// <summary>x, y, z or r, g, b, a.</summary>
    public int Index { get; } = index;

    /// <summary>Added to every value of the curve.</summary>
    public float OffSet { get; set; }

    public abstract float Value { get; set; }

    public string Name => Origin.Name;

    public Curve Curve => Origin.Curve;

    public DoTweenClipCurve Origin => _curve!;

    /// <summary>False where the curve finds no target, or the property isn't known: the clip plays without it.</summary>
    public static bool TryGetPropertyBridge(RectTransform root, DoTweenClipCurve curve, ShareBufferProvider? provider, out PropertyBridge? bridge)
    {
        bridge = null;
        if (curve.FindRefTarget(root) is not { } target || Make(curve.PropertyName) is not { } made) return false;
        bridge = made;
        if (made is LocalEulerAngle angle) angle.ShareBuffer = (provider ?? throw new ArgumentNullException(nameof(provider))).Get(curve.Path);
        made.Init(curve, target);
        if (!made.IsLegal()) return false;
        made.LateInit();
        return true;
    }

    public virtual void Init(DoTweenClipCurve curve, object? target) => _curve = curve;

    public virtual void LateInit() { }

    public virtual bool IsLegal() => _curve is not null;

    public void SetLastFrameValue(float value) => SetFrameValueAt(value, Origin.m_Curve.Length - 1);

    public void SetFrameValueAt(float value, int keyIndex) => Origin.SetKeyValue(keyIndex, value);

    /// <summary>Shows the curve's value at that time.</summary>
    internal void Apply(float time) => Value = Curve.At(time) + OffSet;
}

/// <summary>A bridge to one kind of object.</summary>
public abstract class PropertyBridge<T>(int index) : PropertyBridge(index) where T : class
{
    public T? Target { get; private set; }

    public override void Init(DoTweenClipCurve curve, object? target)
    {
        base.Init(curve, target);
        Target = target as T;
    }

    public override bool IsLegal() => base.IsLegal() && Target.Alive();
}

/// <summary>The three angles of one object are written one by one and mean something only together.</summary>
public sealed class ShareBufferProvider(int size)
{
    private readonly int _size = size;
    private readonly Dictionary<string, float[]> _buffer = [];

    public float[] Get(string key)
    {
        if (!_buffer.TryGetValue(key, out float[]? values)) _buffer[key] = values = new float[_size];
        return values;
    }

    public void Clear() => _buffer.Clear();
}
