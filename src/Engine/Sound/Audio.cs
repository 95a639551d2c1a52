namespace QuietPieces.Engine;

public sealed class AudioClip : EngineObject
{
    internal static AudioClip? Read(byte[] file, string name) => null;

    /// <summary>In seconds.</summary>
    public float Length { get; internal set; }
}

/// <summary>A light voice of the one mixer.</summary>
public sealed class AudioSource : Component
{
    /// <summary>On the main thread, when a clip ends by itself; never after Stop.</summary>
    public event Action? Ended;

    [field: Setting] public AudioClip? Clip { get; set; }

    [field: Setting] public float Volume { get; set; } = 1;

    [field: Setting] public float Pitch { get; set; } = 1;

    [field: Setting] public bool Loop { get; set; }

    public float Time { get; set; }

    public bool Playing => throw new NotImplementedException();

    public void Play() => throw new NotImplementedException();

    public void Pause() => throw new NotImplementedException();

    public void Resume() => throw new NotImplementedException();

    public void Stop() => throw new NotImplementedException();

    internal void RaiseEnded() => Ended?.Invoke();
}

public static class Audio
{
    public static float Volume { get; set; } = 1;
}
