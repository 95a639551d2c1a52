/*
 * Plays one clip at a time on the source of its own object. A looping piece runs until StopBgm or
 * the next PlayBgm; any other also gets a timer of its length. Both ways end in StopAction, which
 * resets the state and calls the finished callback.
 */
namespace QuietPieces.Base.Feedback;

/// <summary>The one piece of music.</summary>
public sealed class AudioPlayerBgmWorker : Component
{
    private AudioClip? _bgmAudioClip;
    private AudioSource? _bgmAudioSource;
    private Action? _finished;
    private bool _paused;

    public bool IsPlayingBGM => _bgmAudioClip != null && _bgmAudioSource is { Playing: true };

    public void PlayBgm(AudioClip clip, float volume, bool loop, Action finished)
    {
        QelLog.LogTrace("playBGM " + clip.Name);
        // Has to come before the new clip and callback are set, or it would end the new piece
        // instead of the old one.
        StopBgm();
        (_bgmAudioClip, _finished) = (clip, finished);
        _bgmAudioSource ??= Owner.Get<AudioSource>()!;
        (_bgmAudioSource.Clip, _bgmAudioSource.Volume, _bgmAudioSource.Loop) = (clip, volume, loop);
        _bgmAudioSource.Play();
        if (!loop) this.StartRoutine(EndWithClip(clip.Length));
    }

    public void StopBgm()
    {
        // A timer left running would cut off the next piece.
        this.StopRoutines();
        StopAction();
    }

    public void PauseBgm()
    {
        if (!IsPlayingBGM) return;
        QelLog.LogTrace("pauseBGM " + _bgmAudioClip!.Name);
        _bgmAudioSource!.Pause();
        _paused = true;
    }

    public void ResumeBgm()
    {
        // StopAction clears this flag, so a paused piece still has its clip here.
        if (!_paused) return;
        QelLog.LogTrace("keep playingBGM " + _bgmAudioClip!.Name);
        _bgmAudioSource!.Resume();
        _paused = false;
    }

    /// <summary>Its time runs on while it is paused.</summary>
    private IEnumerator<Wait?> EndWithClip(float seconds)
    {
        yield return Wait.Seconds(seconds);
        StopAction();
    }

    private void StopAction()
    {
        // A second stop finds no clip and does nothing, so finished runs once for each play.
        if (_bgmAudioClip is null) return;
        QelLog.LogTrace("stopBGM " + _bgmAudioClip.Name);
        _paused = false;
        _finished?.Invoke();
        _bgmAudioSource!.Stop();
        _bgmAudioSource.Clip = null;
        _bgmAudioClip = null;
        MgrUnloadAssets.UnloadUnusedAssets();
    }
}
