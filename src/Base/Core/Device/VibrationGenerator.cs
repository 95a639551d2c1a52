namespace QuietPieces.Base.Core;

/// <summary>One short vibration, if there is a vibrator and the player wants it.</summary>
public static class VibrationGenerator
{
    private const long Milliseconds = 20;

    public static bool VibrationDefaultValue() => QelXMaster.GameConfigBoolValue("zun_vibration_switch");

    public static bool SupportVibration() => Platform.Shell.HasVibrator;

    /// <summary>All types feel alike.</summary>
    public static void PlayVibration(VibrationType type)
    {
        if (UserInfoManager.IsVibrateOn()) Platform.Shell.Vibrate(GetDefaultVibrationTime(type));
    }

    public static long GetDefaultVibrationTime(VibrationType type) => Milliseconds;
}
