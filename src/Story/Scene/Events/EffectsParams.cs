namespace QuietPieces.Story;

/// <summary>What a template says about one effect: at which moment it comes, and how often.</summary>
public abstract record EffectsParams
{
    public SceneEvent PlayOnEvent { get; init; } = SceneEvent.Start;

    public bool Loop { get; init; }

    public int Times { get; init; } = 1;
}

public sealed record AudioParams : EffectsParams
{
    public AudioClip? target { get; init; }

    public float volumePercent { get; init; } = 100;

    public float VolumeNormalize => volumePercent / 100;
}

public sealed record ParticleParams : EffectsParams
{
    /// <summary>The effect's path below the trigger's object. Each copy of a template has effects of its own.</summary>
    public string target { get; init; } = "";
}

/// <summary>A sound for a named moment in a person's movement.</summary>
public sealed record SpineAudioParams
{
    public AudioClip? target { get; init; }

    public float volumePercent { get; init; } = 100;

    /// <summary>Below 0 without end, above 0 so many times more.</summary>
    public int LimitCount { get; init; }

    public string eventName { get; init; } = "";

    public float VolumeNormalize => volumePercent / 100;
}
