/*
 * Plays a clip for AudioPlayer and returns its object to the pool afterwards. PlayAudio starts the
 * source and a timer; the timer, FinishPlayAudio and StopPlayAudio all lead to StopAction. Only a
 * cancelled sound skips the finished callback.
 */
namespace QuietPieces.Base.Feedback;

/// <summary>Plays one sound and goes back to its pool.</summary>
public sealed class AudioPlayerWorker : RecyclableMono
{
    private AudioSource? _source;
    private Action<AudioPlayerWorker>? _finished;

    public int token { get; private set; }

    /// <summary>Null when idle.</summary>
    public AudioClip? audioClip { get; private set; }

    public string audioClipName { get; private set; } = "";

    /// <summary>
    /// The template that AudioPlayer gives the pool is inactive, so the worker switches its object
    /// on.
    /// </summary>
    public override void OnRecyclableCreate() => Owner.Active = true;

    public override void OnRecyclableFetched() => Owner.Active = true;

    public void PlayAudio(int number, AudioClip clip, float volume, bool loop, Action<AudioPlayerWorker> finished)
    {
        QelLog.LogTrace("play sound " + clip.Name);
        (token, audioClip, audioClipName, _finished) = (number, clip, clip.Name, finished);
        _source ??= Owner.Get<AudioSource>()!;
        _source.Stop();
        (_source.Clip, _source.Volume, _source.Loop) = (clip, volume, loop);
        _source.Play();
        this.StartRoutine(EndWithClip(clip.Length));
    }

    /// <summary>Ends before its time, but as if it had played on.</summary>
    public void FinishPlayAudio()
    {
        this.StopRoutines();
        StopAction(cancelled: false);
    }

    public void StopPlayAudio()
    {
        // The timer must end with the sound, or it could stop the next one that this pooled worker
        // plays.
        this.StopRoutines();
        StopAction(cancelled: true);
    }

    private IEnumerator<Wait?> EndWithClip(float seconds)
    {
        yield return Wait.Seconds(seconds);
        yield return null;
        // A looping sound passes its length and plays on, until it is stopped or has to make room.
        if (!_source!.Loop) StopAction(cancelled: false);
    }

    private void StopAction(bool cancelled)
    {
        try
        {
            // Called while token and clip are still set, as AudioPlayer uses the token to drop its
            // record.
            if (!cancelled) _finished?.Invoke(this);
        }
        finally
        {
            // Also when a page's callback fails: a lost worker would be missing for good.
            _source?.Stop();
            if (_source is not null) _source.Clip = null;
            (audioClip, _finished) = (null, null);
            // Comes last, so that the worker is already cleared when it can be fetched again.
            RecyclableManager.Instance.RecycleObject(AudioPlayer.PoolName, Owner);
        }
    }
}
