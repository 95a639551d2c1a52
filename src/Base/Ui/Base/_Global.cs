namespace QuietPieces.Base.Ui;

public enum ScreenStyleTypeEnum
{
    Default = 0,
    LongScreen = 1,
    Notch = 2,
    Pad = 3,
}

/// <summary>The screen as layouts see it. One canvas unit is one of its pixels in every window.</summary>
public static class _Global
{
    /// <summary>Inches.</summary>
    private const float SmallestPad = 7;
    private const float PointsPerInch = 160;
    private static ScreenStyleTypeEnum? _currentScreenStyleType;

    static _Global() => Statics.OnReset(Reset);

    /// <summary>How much of a list's speed is left after a second.</summary>
    public static float list_scroll_speed { get; set; } = 0.15f;

    /// <summary>How much faster a list goes on when it is thrown.</summary>
    public static float scroll_velocity_multi { get; set; } = 1.1f;

    /// <summary>A click behind a frame that worked longer than this counts as a slip, in milliseconds.</summary>
    public static float reject_click_maxcost { get; set; } = 100;

    public static bool reject_click_sliding_switch => QelXMaster.GameConfigBoolValue("reject_click_sliding_switch", true);

    public static bool inited { get; private set; }

    public static bool IsPad => new Vector2(Screen.Width, Screen.Height).Length() / Screen.Dpi >= SmallestPad;

    public static bool IspadLow => IsPad;

    public static float DesignWidth => IsPad ? 1536 : 1080;

    public static float DesignHeight => IsPad ? 2048 : 1920;

    public static float CanvasWidth => Screen.Width;

    public static float CanvasHeight => Screen.Height;

    public static Vector2 CanvasSize => new(CanvasWidth, CanvasHeight);

    public static float ScaleRatio => 1;

    // A window has no rounded corners and no notch.
    public static float SafeTop => 0;

    public static float SafeTopOriginal => 0;

    public static float SafeBottom => 0;

    public static float SafeTopRatio => 0;

    public static float SafeTopRatioOriginal => 0;

    public static float SafeBottomRatio => 0;

    public static void Init()
    {
        inited = true;
        Clock.TargetRate = 60;
    }

    public static float GetScrollViewBottomOffset() => SafeBottom + 144;

    public static float GetPhoneNormalizeYScale() => CanvasHeight / 1920;

    public static bool IsLongScreen() => CanvasHeight / CanvasWidth > 1.86f;

    public static bool IsNotch() => SafeTop > 5;

    /// <summary>Keeps its first answer.</summary>
    public static ScreenStyleTypeEnum GetScreenStyleTypeEnum() => _currentScreenStyleType ??=
        IsPad ? ScreenStyleTypeEnum.Pad : IsNotch() ? ScreenStyleTypeEnum.Notch : IsLongScreen() ? ScreenStyleTypeEnum.LongScreen : ScreenStyleTypeEnum.Default;

    public static float GetMRecADHeight() => GetBannerADHeight(300);

    /// <summary>From density-independent units.</summary>
    public static float GetBannerADHeight(float height) => Screen.Dpi * height / PointsPerInch / Screen.Height * CanvasHeight;

    private static void Reset()
    {
        (list_scroll_speed, scroll_velocity_multi, reject_click_maxcost) = (0.15f, 1.1f, 100);
        (inited, _currentScreenStyleType) = (false, null);
    }
}
