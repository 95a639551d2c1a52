namespace QuietPieces.Game.Ads;

/// <summary>What reports say about sound. An advert that leaves the player in silence is told.</summary>
public static class AudioLogHelper
{
    private const int Domain = 2600;
    private static Dictionary<string, object?> _audioLogMap = [];
    private static int _currentVolume;

    static AudioLogHelper() => Statics.OnReset(static () => (_audioLogMap, _currentVolume) = ([], 0));

    public static Dictionary<string, object?> GetAudioLogDataBeforeAdPlay() => Collect(nameof(GetAudioLogDataBeforeAdPlay), static map =>
    {
        map["sound_switch"] = QelAudioUtil.IsSoundOpen() ? 1 : 0;
        map["system_volume_before_ads"] = QelAudioUtil.GetCurrentVolumeWithMusic();
        map["system_max_volume"] = QelAudioUtil.GetMaxVolumeWithMusic();
        map["system_audio_occupied"] = QelAudioUtil.IsMusicActive() ? 1 : 0;
    });

    public static Dictionary<string, object?> GetAudioLogData() => Collect(nameof(GetAudioLogData), static map =>
    {
        map["sound_switch"] = QelAudioUtil.IsSoundOpen() ? 1 : 0;
        map["system_volume"] = QelAudioUtil.GetCurrentVolumeWithMusic();
        map["system_max_volume"] = QelAudioUtil.GetMaxVolumeWithMusic();
        map["system_sound_switch"] = QelAudioUtil.SilentSwitchOn() ? 0 : 1;
        map["system_audio_occupied"] = QelAudioUtil.IsMusicActive() ? 1 : 0;
    });

    public static void RecordTempInfoBeforeShowAd() => Guarded("LogBeforeShowAd", static () =>
    {
        _currentVolume = QelAudioUtil.GetCurrentVolumeWithMusic();
        _audioLogMap = GetAudioLogDataBeforeAdPlay();
    });

    public static void LogAdSoundBotherAction() => Guarded(nameof(LogAdSoundBotherAction), static () =>
    {
        if (_audioLogMap.Count == 0 || _currentVolume <= 0 || QelAudioUtil.GetCurrentVolumeWithMusic() != 0) return;
        QelAppLogUtil.LogAppAction("ad_sound_bother", QelAppLogUtil.PLATFORM_ES, _audioLogMap);
    });

    /// <summary>What was found out before a failure is kept.</summary>
    private static Dictionary<string, object?> Collect(string what, Action<Dictionary<string, object?>> fill)
    {
        var map = new Dictionary<string, object?>();
        Guarded(what, () => fill(map));
        return map;
    }

    private static void Guarded(string what, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(Domain, "audio Report the failure " + what, e, null, FatalLevel.Normal);
        }
    }
}
