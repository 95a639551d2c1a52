namespace QuietPieces.Engine;

/// <summary>A light voice of the one mixer. Its timing is the same with and without a sound device.</summary>
public sealed class AudioSource : Component, IMoving
{
    [Setting] private AudioClip? _clip;
    [Setting] private float _volume = 1;
    [Setting] private float _pitch = 1;
    [Setting] private bool _loop;
    private Voice? _voice;
    private float _time;
    private bool _playing;
    private bool _paused;
    private bool _fresh;

    /// <summary>On the main thread, when a clip ends by itself; never after Stop.</summary>
    public event Action? Ended;

    public AudioClip? Clip
    {
        get => _clip;
        set => _clip = value;
    }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            if (_voice is { } voice) voice.Volume = value;
        }
    }

    public float Pitch
    {
        get => _pitch;
        set
        {
            _pitch = value;
            if (_voice is { } voice) voice.Pitch = value;
        }
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            if (_voice is { } voice) voice.Loop = value;
        }
    }

    /// <summary>Seconds into the clip.</summary>
    public float Time
    {
        get => _time;
        set
        {
            _time = Math.Max(0, value);
            if (_playing && !_paused) Sound();
        }
    }

    public bool Playing => _playing && !_paused;

    bool IMoving.IsMoving => Playing && !IsDestroyed;

    /// <summary>From the beginning.</summary>
    public void Play()
    {
        if (_clip == null || !Live) return;
        (_time, _playing, _paused, _fresh) = (0, true, false, true);
        Sound();
        Motion.Add(this);
    }

    public void Pause()
    {
        if (!Playing) return;
        _paused = true;
        Silence();
    }

    public void Resume()
    {
        if (!_playing || !_paused || _clip == null) return;
        _paused = false;
        Sound();
        Motion.Add(this);
    }

    public void Stop()
    {
        (_playing, _paused, _time) = (false, false, 0);
        Silence();
    }

    void IMoving.Move()
    {
        if (!Playing) return;
        // Sound runs on real time; a frozen game still sounds.
        if (!_fresh) _time += Clock.UnscaledDelta * _pitch;
        _fresh = false;
        if (_clip == null || _time < _clip.Length) return;
        if (_loop)
        {
            _time %= Math.Max(0.01f, _clip.Length);
            return;
        }

        // A tail that the device still plays is let ring.
        (_playing, _time, _voice) = (false, 0, null);
        Ended?.Invoke();
    }

    protected internal override void OnDisable() => Stop();

    private void Sound()
    {
        Silence();
        _voice = Mixer.Play(_clip!, _time, _volume, _pitch, _loop);
    }

    private void Silence()
    {
        _voice?.Stop();
        _voice = null;
    }
}

public static class Audio
{
    static Audio() => Statics.OnReset(() => Volume = 1);

    /// <summary>Of everything.</summary>
    public static float Volume
    {
        get => Mixer.Volume;
        set => Mixer.Volume = value;
    }
}
