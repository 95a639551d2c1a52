namespace QuietPieces.Base.Ui;

/// <summary>The colours that pages set and compare in their code. What a template may choose comes from Tokens.</summary>
public static partial class UIColorHelper
{
    private static readonly Color[] Daily =
    [
        Rgb(203, 164, 14), Rgb(255, 121, 121), Rgb(115, 165, 75), Rgb(233, 96, 54), Rgb(76, 133, 206), Rgb(140, 81, 196), Rgb(211, 64, 64),
    ];

    static UIColorHelper() => Statics.OnReset(DownLoadingColors.Clear);

    /// <summary>Filled from the theme at the first question whether there are any.</summary>
    public static List<Color> DownLoadingColors { get; } = [];

    public static List<Color> ColorDailyList => [.. Daily];

    public static Color BlackWithAlpha(float a) => SetColorAlpha(Black, a);

    public static Color GetDailyColor(int index) => index >= 0 && index < Daily.Length ? Daily[index] : Daily[0];

    /// <summary>Behind a picture that is still on its way.</summary>
    public static Color GetDownLoadingColor() => DownLoadingColors.Count > 1 ? DownLoadingColors[Dice.Random.Next(DownLoadingColors.Count)] : LoadingColor;

    public static Color Color255(float r, float g, float b, float a)
    {
        const float Step = 0.0039215f;
        return new Color(r * Step, g * Step, b * Step, a);
    }

    /// <summary>What a player's own picture shows through, or any picture once colours are switched on.</summary>
    public static Color JigsawColorMask(bool isSelectDiffPage, bool isUserOwnPic) =>
        isUserOwnPic || UserInfoManager.IsPicColorSwitchOn() ? JigsawFullMaskColor : JigsawGreyMaskColor;

    public static Color SetColorAlpha(Color color, float alpha) => color with { A = alpha };

    private static Color Rgb(int r, int g, int b, float a = 1) => new(r / 255f, g / 255f, b / 255f, a);
}
