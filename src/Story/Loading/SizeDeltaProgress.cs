namespace QuietPieces.Story;

/// <summary>A bar whose rectangle grows along one side, smoothly.</summary>
public sealed class SizeDeltaProgress : Component
{
    [Setting] private Axis _axis;
    [Setting] private RectTransform? _target;
    [Setting] private float _minSize, _maxSize;
    [Setting] private float _minDuration = 0.1f, _maxDuration = 1, _minAnimSize = 2;
    private float _destValue;
    private Tween? _tween;

    public enum Axis
    {
        Horizontal = 0,
        Vertical = 1,
    }

    public RectTransform? target
    {
        get => _target;
        set => _target = value;
    }

    public float maxSize
    {
        get => _maxSize;
        set => _maxSize = value;
    }

    /// <summary>For templates: the sizes at the first step above 0, and at 1.</summary>
    public void Set(RectTransform target, float smallest, float largest, Axis axis = Axis.Horizontal) =>
        (_target, _minSize, _maxSize, _axis) = (target, smallest, largest, axis);

    /// <summary>What can be seen now.</summary>
    public float GetValue() => _target == null ? 0 : Math.Clamp((Along(_target!.SizeDelta) - _minSize) / (_maxSize - _minSize), 0, 1);

    public float GetDestValue() => _destValue;

    public float SetValue(float value, Action? callback) => SetValue(value, true, callback, null);

    public float SetValue(float value, bool animate = true) => SetValue(value, animate, null, null);

    /// <summary>Answers how long it takes to get there.</summary>
    public float SetValue(float value, bool animate, Action? callback, Action<float>? updateCallback)
    {
        if (_target == null) return 0;
        var rect = _target!;
        _tween?.Kill();
        _tween = null;
        _destValue = Math.Clamp(value, 0, 1);
        float size = _destValue == 0 ? 0 : _minSize + _destValue * (_maxSize - _minSize), way = MathF.Abs(GetValue() - _destValue);
        if (!animate || way * (_maxSize - _minSize) < _minAnimSize)
        {
            rect.SizeDelta = GetSize(size);
            updateCallback?.Invoke(GetValue());
            callback?.Invoke();
            return 0;
        }

        float seconds = _minDuration + MathF.Min(way, 1) * (_maxDuration - _minDuration);
        _tween = rect.SizeTo(GetSize(size), seconds).OnStep(() => updateCallback?.Invoke(GetValue())).OnComplete(() => callback?.Invoke());
        return seconds;
    }

    public Vector2 GetSize(float size) =>
        _target == null ? Vector2.Zero
        : _axis == Axis.Horizontal ? _target!.SizeDelta with { X = size } : _target!.SizeDelta with { Y = size };

    protected override void OnAwake() => SetValue(_destValue, false);

    private float Along(Vector2 size) => _axis == Axis.Horizontal ? size.X : size.Y;
}
