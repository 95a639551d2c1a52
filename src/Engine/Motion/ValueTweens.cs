namespace QuietPieces.Engine;

/// <summary>From the value at its start to the named end.</summary>
internal abstract class ValueTween<T>(object? target, Func<T> get, Action<T> set, T end, float seconds) : Tween(target, Engine.Ease.OutQuad)
{
    private T _start = default!;

    private protected override float Round => seconds;

    private protected override void ReadStart() => _start = get();

    private protected override void Show(float eased, int restarts, int added) => set(Between(_start, end, eased + added));

    private protected abstract T Between(T a, T b, float t);
}

internal sealed class FloatTween(object? target, Func<float> get, Action<float> set, float end, float seconds) : ValueTween<float>(target, get, set, end, seconds)
{
    // Exactly the end at the end, also far from 0.
    private protected override float Between(float a, float b, float t) => t == 1 ? b : a + (b - a) * t;
}

internal sealed class Vector2Tween(object? target, Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) : ValueTween<Vector2>(target, get, set, end, seconds)
{
    private protected override Vector2 Between(Vector2 a, Vector2 b, float t) => t == 1 ? b : a + (b - a) * t;
}

internal sealed class ColorTween(object? target, Func<Color> get, Action<Color> set, Color end, float seconds) : ValueTween<Color>(target, get, set, end, seconds)
{
    private protected override Color Between(Color a, Color b, float t) => Color.Lerp(a, b, t);
}

/// <summary>A way that is more than a straight line: shown as a function of the eased time, from the place at its start.</summary>
internal sealed class PathTween(object? target, Func<Vector2> get, Action<Vector2> set, Func<Vector2, float, Vector2> place, float seconds) : Tween(target, Engine.Ease.OutQuad)
{
    private Vector2 _start;

    private protected override float Round => seconds;

    private protected override void ReadStart() => _start = get();

    private protected override void Show(float eased, int restarts, int added) => set(place(_start, eased));
}
