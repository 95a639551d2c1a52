namespace QuietPieces.Engine;

public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);

/// <summary>A value over time, cubic between its keys. An endless slope holds the value until the next key.</summary>
public sealed class Curve
{
    private readonly CurveKey[] _keys;

    public Curve(params CurveKey[] keys) => _keys = [.. keys.OrderBy(k => k.Time)];

    /// <summary>Time of the last key.</summary>
    public float Length => _keys.Length == 0 ? 0 : _keys[^1].Time;

    public float At(float time)
    {
        if (_keys.Length == 0) return 0;
        if (time <= _keys[0].Time) return _keys[0].Value;
        if (time >= _keys[^1].Time) return _keys[^1].Value;
        int i = 1;
        while (_keys[i].Time < time) i++;
        CurveKey a = _keys[i - 1], b = _keys[i];
        if (time == b.Time) return b.Value;
        if (!float.IsFinite(a.OutSlope) || !float.IsFinite(b.InSlope)) return a.Value;
        float span = b.Time - a.Time, t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutSlope + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.InSlope;
    }
}
