namespace QuietPieces.Engine;

public sealed record ParticleStyle
{
    public Sprite? Sprite { get; init; }

    public float Duration { get; init; } = 1;

    public float Rate { get; init; }

    public bool Loop { get; init; }

    public bool Additive { get; init; }

    public (float At, int Count)[] Bursts { get; init; } = [];

    public (float Min, float Max) Life { get; init; } = (1, 1);

    public (float Min, float Max) Speed { get; init; }

    public (float Min, float Max) Size { get; init; } = (32, 32);

    public (float Min, float Max) Spin { get; init; }

    public float Direction { get; init; } = 90;

    public float Spread { get; init; } = 360;

    public float Gravity { get; init; }

    public Curve? SizeOverLife { get; init; }

    public Color[] ColorOverLife { get; init; } = [];
}

/// <summary>Small pictures that fly and fade. All of one system are one draw.</summary>
public sealed class Particles : Component
{
    public event Action? Stopped;

    [field: Setting] public ParticleStyle Style { get; set; } = new();

    [field: Setting] public string Layer { get; set; } = "Default";

    [field: Setting] public int Order { get; set; }

    public bool Playing => throw new NotImplementedException();

    /// <summary>Reaches the systems below, too.</summary>
    public void Play() => throw new NotImplementedException();

    public void Pause() => throw new NotImplementedException();

    /// <summary>Living particles finish, then Stopped comes once.</summary>
    public void Stop() => Stopped?.Invoke();

    public void Clear() => throw new NotImplementedException();

    public void Emit(int n, Vector2? at = null, Color? color = null, int? seed = null) => throw new NotImplementedException();

    internal void Paint(SkiaSharp.SKCanvas canvas, float alpha) { }
}
