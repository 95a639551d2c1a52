namespace QuietPieces.Base.Core;

/// <summary>How loud this computer is for us. Only our own mixer can answer; a ringer or another app's music there is none.</summary>
public static class QelAudioUtil
{
    private const int LoudestStep = 15;

    public static bool IsSoundOpen() => ConfigPM.Switch.sound_switch && UserInfoManager.IsSoundOpen();

    public static bool IsMusicActive() => false;

    public static bool SilentSwitchOn() => false;

    public static int GetCurrentVolumeWithMusic() => (int)MathF.Round(Audio.Volume * LoudestStep);

    public static int GetMaxVolumeWithMusic() => LoudestStep;
}
