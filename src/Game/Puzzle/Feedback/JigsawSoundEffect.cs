/*
 * Plays the next clip of a loaded scale each time Play follows the last call soon enough, and
 * starts again from the first clip after a pause. Init resets the state and requests the clips;
 * until its callback has found one, Enable is false and Play does nothing.
 */
namespace QuietPieces.Game.Puzzle;

/// <summary>Pieces that come home in quick succession climb a scale.</summary>
public sealed class JigsawSoundEffect
{
    private readonly List<AudioClip> _clips = [];
    private AsyncAbortController? _abort;
    private DateTime _lastCompleteTime;
    private TimeSpan _resetInterval;
    private int _comboLevel;

    /// <summary>The scale is there. Until then, and without one, plain sounds play.</summary>
    public bool Enable { get; private set; }

    public void Init()
    {
        _clips.Clear();
        (_comboLevel, _lastCompleteTime, Enable) = (0, DateTime.UnixEpoch, false);
        _abort = new AsyncAbortController("JigsawSoundEffect");
        _resetInterval = TimeSpan.FromMilliseconds(QelXMaster.GameConfigIntValue("jigsaw_audio_upgrade_interval", 2000));
        MotionManager.Instance.MotionOccur("zun_jigsaw_complete_upgrade", _abort, motion =>
        {
            const int silent = 10001;
            // Missing or empty ids end here too, as do ids that are all the silent one; Enable
            // then stays false.
            if (motion.Objects is not { Count: > 0 } objects || motion.ResourceIds?.TrueForAll(static id => id == silent) != false) return;
            for (int i = 0; i < objects.Count; i++)
            {
                if (MotionManager.ResourceFormat<AudioClip>(objects, i) is { } clip) _clips.Add(clip);
            }

            // Play relies on this: with at least one clip its index is valid.
            Enable = _clips.Count > 0;
        });
    }

    public void Play()
    {
        if (!Enable) return;
        var now = QelFTimeUtils.GetCurrentDateTime();
        // The pause is measured from the previous call, not from the first. With 2000 ms, calls at
        // 0, 1.5 and 3 seconds give levels 0, 1 and 2, and one at 5.1 gives 0 again. At the top
        // the last clip repeats.
        _comboLevel = now - _lastCompleteTime <= _resetInterval ? Math.Min(_comboLevel + 1, _clips.Count - 1) : 0;
        _lastCompleteTime = now;
        AudioManager.Instance.PlaySound(_clips[_comboLevel]);
        VibrationGenerator.PlayVibration(VibrationType.Light);
    }

    public void Release() => _abort?.Abort();
}
