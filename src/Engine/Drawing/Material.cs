namespace QuietPieces.Engine;

/// <summary>An effect with its named values. Shared by reference: a change shows on every user.</summary>
public sealed class Material : EngineObject
{
    private readonly Dictionary<string, object?> _others = [];
    private readonly Dictionary<string, float> _numbers = [];
    private Effect? _drawing;
    private int _drawingVersion;

    public Material(string effect)
    {
        Effect = effect;
        Name = effect;
    }

    public string Effect { get; }

    /// <summary>The effect itself: asked for every graphic in every frame, so it isn't looked up each time.</summary>
    internal Effect Drawing
    {
        get
        {
            if (_drawing is null || _drawingVersion != Effects.Version) (_drawing, _drawingVersion) = (Effects.Find(Effect), Effects.Version);
            return _drawing;
        }
    }

    /// <summary>One of its own, with the same values.</summary>
    public Material Copy()
    {
        var copy = new Material(Effect) { Name = Name };
        foreach (var (name, value) in _numbers) copy._numbers[name] = value;
        foreach (var (name, value) in _others) copy._others[name] = value is Vector4[] list ? list.Clone() : value;
        return copy;
    }

    /// <summary>The effect knows this name, or a value was set under it.</summary>
    public bool Has(string name) => _numbers.ContainsKey(name) || _others.ContainsKey(name) || Drawing.Values.Contains(name);

    public void Set(string name, float value)
    {
        if (_numbers.TryGetValue(name, out float old) && old == value) return;
        _numbers[name] = value;
        Changes.Pending = true;
    }

    public void Set(string name, int value) => Set(name, (float)value);

    public void Set(string name, Vector4 value) => SetOther(name, value);

    /// <summary>For a value that few of many users show: the caller marks their graphics, and the others aren't drawn anew.</summary>
    public void SetQuietly(string name, Vector4 value) => _others[name] = value;

    public void Set(string name, Color value) => SetOther(name, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(string name, Texture? value) => SetOther(name, value);

    public void Set(string name, Matrix3x2 value) => SetOther(name, value);

    public void Set(string name, Vector4[] value) => SetOther(name, value);

    public float GetFloat(string name) => _numbers.GetValueOrDefault(name);

    public int GetInt(string name) => (int)GetFloat(name);

    public Vector4 GetVector(string name) => Get<Vector4>(name);

    public Color GetColor(string name)
    {
        var v = GetVector(name);
        return new Color(v.X, v.Y, v.Z, v.W);
    }

    public Texture? GetTexture(string name) => _others.GetValueOrDefault(name) is Texture texture && texture != null ? texture : null;

    public Vector4[]? GetVectors(string name) => _others.GetValueOrDefault(name) as Vector4[];

    private T Get<T>(string name) where T : struct => _others.GetValueOrDefault(name) is T value ? value : default;

    private void SetOther(string name, object? value)
    {
        if (value is not Vector4[] && _others.TryGetValue(name, out object? old) && Equals(old, value)) return;
        _others[name] = value;
        Changes.Pending = true;
    }
}
