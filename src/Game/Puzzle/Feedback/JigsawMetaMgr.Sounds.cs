/*
 * Chooses the sound and vibration for a piece that comes home, joins others or is just dropped,
 * and holds the particle pools for pieces that come home. While the scale in _soundEffect is
 * enabled it answers homecomings and joins; otherwise clips are picked by key. CreateEffects must
 * run before LoadEffects, whose callbacks fill the pools, and ReleaseEffects ends both.
 */
using System.Globalization;

namespace QuietPieces.Game.Puzzle;

// Every action on the board is answered by a sound; the last pieces and the border have their own.
public sealed partial class JigsawMetaMgr
{
    private readonly JigsawSoundEffect _soundEffect = new();
    private readonly JigsawPositiveFeedBack _positiveFeedBack = new();
    private AsyncAbortController? _abort;
    private AudioClip? _fragmentCompleteSound;

    /// <summary>Bursts of a piece that comes home.</summary>
    public JigsawParticlePool CompleteParticleWhitePool { get; private set; } = null!;

    /// <summary>The same for a lucky hint.</summary>
    public JigsawParticlePool CompleteParticleYellowPool { get; private set; } = null!;

    /// <summary>
    /// Vibrates only if the caller asks for it and the player's setting allows it.
    /// </summary>
    public static void PlayEffect(string key, bool vibrate = false, VibrationType type = VibrationType.Light, Action? finished = null)
    {
        AudioManager.Instance.PlayWithKey(key, isBgm: false, finished, unique: true);
        if (vibrate && UserInfoManager.IsVibrateOn()) VibrationGenerator.PlayVibration(type);
    }

    /// <summary>
    /// Counts the border down before the scale can return early, so the count stays right whichever
    /// sound plays. Without the scale the first matching case wins: one of the last pieces, the
    /// border, then the plain joining sound if playTogether is set.
    /// </summary>
    public void PlayPenFinishAudio(JigsawItemMeta meta, bool playTogether)
    {
        if (!meta.Finished) return;
        // Once for a whole group: that is how the border's sound has always counted.
        if (meta.IsBorder) _unFinishBroderCount--;
        if (_soundEffect.Enable)
        {
            _soundEffect.Play();
            return;
        }

        int left = _slideCount - FinishedCount;
        string last = string.Create(CultureInfo.InvariantCulture, $"jigsaw_joint_correct{left}_audio");
        // With 100 pieces and 98 finished, left is 2 and the key is jigsaw_joint_correct2_audio.
        // If there is no such clip, the next cases get their turn.
        if (left <= 3 && AudioManager.Instance.CheckIsHaveClipByKey(last)) PlayEffect(last, true, VibrationType.Light);
        else if (_unFinishBroderCount == 1 && AudioManager.Instance.CheckIsHaveClipByKey("jigsaw_broder_complete_audio")) PlayEffect("jigsaw_broder_complete_audio", true, VibrationType.Medium);
        else if (playTogether) PlayEffect("jigsaw_piece_together_audio", true, VibrationType.Light);
    }

    /// <summary>A group that came home right after it joined sounds only once.</summary>
    public void PlayPenLinkAudio(JigsawItemMeta meta)
    {
        if (meta.LocationStatus != JigsawItemMeta.LocationState.PanelNotFinished) return;
        // Joins and homecomings share one scale, so a join also moves it a step up.
        if (_soundEffect.Enable) _soundEffect.Play();
        else PlayEffect("jigsaw_piece_together_audio", true, VibrationType.Light);
    }

    /// <summary>
    /// A piece that linked is left to the joining sound, so this one is only for a piece that lies
    /// loose on the panel.
    /// </summary>
    public void PlayPenNotFinishAudioInPanel(JigsawItemMeta meta, bool noLink)
    {
        if (noLink && meta.LocationStatus == JigsawItemMeta.LocationState.PanelNotFinished) PlayEffect("jigsaw_piece_drop_audio");
    }

    private void CreateEffects()
    {
        CompleteParticleWhitePool = new JigsawParticlePool(FixedPropToolUse.GetNormalGameFinishPieceCount());
        CompleteParticleYellowPool = new JigsawParticlePool(FixedPropToolUse.GetLuckyToolFinishPieceCount());
    }

    /// <summary>
    /// The callbacks use the pools, which are null until CreateEffects has run. Object 0 of the
    /// motion is the white burst, object 1 the yellow one.
    /// </summary>
    private void LoadEffects()
    {
        _abort = new AsyncAbortController("JigsawMetaMgr");
        MotionManager.Instance.MotionOccur("zun_put_jigsaw_animation", _abort, motion =>
        {
            CompleteParticleWhitePool.Init(MotionManager.ResourceFormat<SceneObject>(motion.Objects, 0));
            CompleteParticleYellowPool.Init(MotionManager.ResourceFormat<SceneObject>(motion.Objects, 1));
        });
        MotionManager.Instance.MotionOccur("zun_jigsaw_transition_animation", _abort, motion => _fragmentCompleteSound = MotionManager.ResourceFormat<AudioClip>(motion.Objects, 0));
        _soundEffect.Init();
    }

    /// <summary>
    /// Works without LoadEffects before it, as the controller may be null, but not without
    /// CreateEffects.
    /// </summary>
    private void ReleaseEffects()
    {
        CompleteParticleWhitePool.Clear();
        CompleteParticleYellowPool.Clear();
        _abort?.Abort();
        _soundEffect.Release();
    }
}
