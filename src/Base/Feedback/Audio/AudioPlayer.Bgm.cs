/*
 * Sends music to a single worker that is made at the first play and then kept; before that, stop,
 * pause and resume do nothing.
 */
namespace QuietPieces.Base.Feedback;

public sealed partial class AudioPlayer
{
    private AudioPlayerBgmWorker? _bgmWorker;

    public bool IsPlayingBGM => isAudioOn && _bgmWorker is { IsPlayingBGM: true };

    /// <summary>Music that plays already ends first.</summary>
    public void PlayBgm(AudioClip? clip, float volume = 1, bool loop = true)
    {
        if (clip == null || !isAudioOn) return;
        // The source is added first, since the worker looks for it on its own object.
        _bgmWorker ??= Owner.Child(nameof(AudioPlayerBgmWorker)).With<AudioSource>().Add<AudioPlayerBgmWorker>();
        _bgmWorker.PlayBgm(clip, volume, loop, static () => { });
    }

    public void StopBgm() => _bgmWorker?.StopBgm();

    public void PauseBgm() => _bgmWorker?.PauseBgm();

    public void ResumeBgm() => _bgmWorker?.ResumeBgm();
}
