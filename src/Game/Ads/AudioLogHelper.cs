namespace QuietPieces.Game.Ads;

/// <summary>What reports say about sound.</summary>
public static class AudioLogHelper
{
    private const int Domain = 2600;

    public static Dictionary<string, object?> GetAudioLogData()
    {
        var map = new Dictionary<string, object?>();
        try
        {
            map["sound_switch"] = QelAudioUtil.IsSoundOpen() ? 1 : 0;
            map["system_volume"] = QelAudioUtil.GetCurrentVolumeWithMusic();
            map["system_max_volume"] = QelAudioUtil.GetMaxVolumeWithMusic();
            map["system_sound_switch"] = QelAudioUtil.SilentSwitchOn() ? 0 : 1;
            map["system_audio_occupied"] = QelAudioUtil.IsMusicActive() ? 1 : 0;
        }
        catch (Exception e)
        {
            QelLog.LogFatal(Domain, "audio Report the failure", e, null, FatalLevel.Normal);
        }

        return map;
    }
}
