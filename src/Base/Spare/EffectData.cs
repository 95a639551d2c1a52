namespace QuietPieces.Base.Spare;

/// <summary>An effect, and which of its colours follow the picture's.</summary>
public sealed record ParticleEffectObject(SceneObject particleEffect, IReadOnlyList<ParticleEffectChangeColorObject> changeColorObjects);

public enum ParticleEffectChangeColorParamType
{
    StartColor,
    MinMaxGradient,
}

public sealed record ParticleEffectChangeColorObject(
    ParticleEffectChangeColorParamType type, IReadOnlyList<ParticleEffectChangeColorValueObject> valueObjects, string path = "");

/// <summary>What of a colour changes, and by how much.</summary>
public sealed record ParticleEffectChangeColorValueObject
{
    public bool H { get; init; }

    public float HShift { get; init; }

    public bool S { get; init; }

    public float SShift { get; init; }

    public bool V { get; init; }

    public float VShift { get; init; }

    public bool Alpha { get; init; }

    public float AlphaValue { get; init; } = 1;
}
