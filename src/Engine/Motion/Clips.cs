namespace QuietPieces.Engine;

public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);

/// <summary>A value over time, cubic between its keys.</summary>
public sealed class Curve
{
    public Curve(params CurveKey[] keys) => Keys = keys;

    public IReadOnlyList<CurveKey> Keys { get; }

    public float At(float time) => throw new NotImplementedException();
}

/// <summary>X and Y are the anchored position.</summary>
public enum ClipProperty
{
    X,
    Y,
    Width,
    Height,
    AnchorMinX,
    AnchorMinY,
    AnchorMaxX,
    AnchorMaxY,
    PivotX,
    PivotY,
    LocalX,
    LocalY,
    ScaleX,
    ScaleY,
    Rotation,
    Red,
    Green,
    Blue,
    Alpha,
    GroupAlpha,
    Active,
    Enabled,
}

/// <summary>Curves for properties of objects below a root, and named handlers that are called on the way.</summary>
public sealed class Clip : EngineObject
{
    public float Length { get; init; }

    public Clip Add(string path, ClipProperty property, Curve curve) => throw new NotImplementedException();

    public Clip At(float time, string handler) => throw new NotImplementedException();
}

public sealed class ClipPlayer : Component
{
    public bool Playing => throw new NotImplementedException();

    public float Speed { get; set; } = 1;

    public void Add(Clip clip, string name) => throw new NotImplementedException();

    public bool Has(string name) => throw new NotImplementedException();

    public Wait? Play(string name, bool rewind = true) => throw new NotImplementedException();

    public void Sample(string name, float time) => throw new NotImplementedException();

    public void Stop() => throw new NotImplementedException();

    public void On(string handler, Action action) => throw new NotImplementedException();
}

/// <summary>When a state animator goes on to the next state.</summary>
public readonly record struct When(string? Name, int Value, bool AtEnd)
{
    public static When Ended => new(null, 0, true);

    public static When Trigger(string name) => new(name, -1, false);

    public static When Is(string name, int value) => new(name, value, false);
}

/// <summary>A thin layer over the clip player for the few pages that need states.</summary>
public sealed class StateAnimator : Component
{
    public float Speed { get; set; } = 1;

    public void State(string name, Clip? clip, bool loop = false) => throw new NotImplementedException();

    public void Go(string from, string to, When when) => throw new NotImplementedException();

    public void Fire(string trigger) => throw new NotImplementedException();

    public void Set(string name, int value) => throw new NotImplementedException();

    public void Play(string state) => throw new NotImplementedException();

    public bool Has(string state) => throw new NotImplementedException();

    public void On(string handler, Action action) => throw new NotImplementedException();
}
