using System.Globalization;

namespace QuietPieces.Game.Puzzle;

/// <summary>Every action on the board is answered by a sound; the last pieces and the border have their own.</summary>
public sealed class PieceSounds(JigsawMetaMgr puzzle)
{
    private readonly JigsawSoundEffect _soundEffect = new();
    private readonly AsyncAbortController _abort = new(nameof(PieceSounds));
    private AudioClip? _fragmentCompleteSound;
    private int _unFinishBroderCount;

    public static void PlayEffect(string key, bool vibrate = false, VibrationType type = VibrationType.Light, Action? finished = null)
    {
        AudioManager.Instance.PlayWithKey(key, isBgm: false, finished, unique: true);
        if (vibrate && UserInfoManager.IsVibrateOn()) VibrationGenerator.PlayVibration(type);
    }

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

        int left = puzzle.PieceCount - puzzle.FinishedCount;
        string last = string.Create(CultureInfo.InvariantCulture, $"jigsaw_joint_correct{left}_audio");
        if (left <= 3 && AudioManager.Instance.CheckIsHaveClipByKey(last)) PlayEffect(last, true, VibrationType.Light);
        else if (_unFinishBroderCount == 1 && AudioManager.Instance.CheckIsHaveClipByKey("jigsaw_broder_complete_audio")) PlayEffect("jigsaw_broder_complete_audio", true, VibrationType.Medium);
        else if (playTogether) PlayEffect("jigsaw_piece_together_audio", true, VibrationType.Light);
    }

    /// <summary>A group that came home right after it joined sounds only once.</summary>
    public void PlayPenLinkAudio(JigsawItemMeta meta)
    {
        if (meta.LocationStatus != JigsawItemMeta.LocationState.PanelNotFinished) return;
        if (_soundEffect.Enable) _soundEffect.Play();
        else PlayEffect("jigsaw_piece_together_audio", true, VibrationType.Light);
    }

    public void PlayPenNotFinishAudioInPanel(JigsawItemMeta meta, bool noLink)
    {
        if (noLink && meta.LocationStatus == JigsawItemMeta.LocationState.PanelNotFinished) PlayEffect("jigsaw_piece_drop_audio");
    }

    /// <summary>The last piece of a part is home.</summary>
    public void PlayPartFinishAudio()
    {
        if (!_soundEffect.Enable) PlayEffect("jigsaw_area_complete_audio", true, VibrationType.Medium);
    }

    /// <summary>With the card between two parts.</summary>
    public void PlayPartCompleteSound() => AudioManager.Instance.PlaySound(_fragmentCompleteSound);

    /// <summary>Once the saved game lies on the board.</summary>
    public void Load(int unfinishedBorder)
    {
        _unFinishBroderCount = unfinishedBorder;
        MotionManager.Instance.MotionOccur("zun_jigsaw_transition_animation", _abort, motion => _fragmentCompleteSound = MotionManager.ResourceFormat<AudioClip>(motion.Objects, 0));
        _soundEffect.Init();
    }

    public void Release()
    {
        _abort.Abort();
        _soundEffect.Release();
    }
}
