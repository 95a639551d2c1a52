namespace QuietPieces.Game.Spare;

public enum BtnID
{
    ContinueBtn,
    SkipBtn,
    ShareBtn,
    SetWallBtn,
    WaitBtn,
    NextPictureBtn,
}

/// <summary>Font styles: 1 bold, 2 regular, 3 a bold that is drawn from the regular face.</summary>
public readonly record struct StyleConfig(BtnID ID, int FontSize, int FontStyle, int TextLanguageId, string Content);

public sealed record TargetComponent(Label BtnText, Image? IconImage, Image BackImage, CanvasGroup? CanvasGroup);

/// <summary>How the large button at the foot of such a page looks.</summary>
public static class BottomBtnStyles
{
    private const float Seconds = 0.48f;
    private const int Bold = 1;
    private static readonly StyleConfig[] StyleInfos02 =
    [
        new(BtnID.ContinueBtn, 40, 1, 104000, "Continue"), new(BtnID.SkipBtn, 40, 2, 104012, "Skip"), new(BtnID.ShareBtn, 48, 3, 104003, "Share"),
        new(BtnID.SetWallBtn, 40, 1, 104024, "Set as wallpaper"), new(BtnID.WaitBtn, 40, 1, 104025, "Saving..."), new(BtnID.NextPictureBtn, 48, 3, 990006, "Next Picture"),
    ];

    public static TargetComponent? SettingBtnStyle(
        BtnID id, Label text, Image back, CanvasGroup? group = null, Image? icon = null, bool blackShareButton = false, bool showStoryColor = false, Func<string>? coverColor = null)
    {
        if (!Enum.IsDefined(id))
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, "The ID given by the calling method was not found！！ ID：" + id, FatalLevel.Normal);
            return null;
        }

        var style = StyleInfos02[(int)id];
        (text.Text, text.FontSize) = (QelLanguage.GetTextWithId(style.TextLanguageId, style.Content), style.FontSize);
        if (MgrFont.Load(style.FontStyle == Bold ? 900 : 700) is { } font) text.Font = font;
        switch (id)
        {
            case BtnID.SkipBtn:
                if (icon is not null) icon.Color = Color.Clear;
                (text.Color, back.Color) = (UIColorHelper.Gray127, Color.Clear);
                break;
            case BtnID.ShareBtn:
                if (group is not null) group.Alpha = 1;
                back.Color = UIColorHelper.Yellow192;
                text.Color = blackShareButton ? UIColorHelper.BlackVnt1 : UIColorHelper.Black;
                if (icon is not null) icon.Color = text.Color;
                break;
            case BtnID.SetWallBtn:
                if (icon is not null) icon.Color = Color.Clear;
                (text.Color, back.Color) = (Color.White, ThemeUtil.GetControlColor());
                break;
            case BtnID.WaitBtn:
                if (icon is not null) icon.Color = Color.White;
                break;
            default:
                Enter(text, back, group, MainColor(showStoryColor ? coverColor : null));
                break;
        }

        text.Transform.SetSizeDeltaX(text.PreferredWidth);
        return new TargetComponent(text, icon, back, group);
    }

    private static Color MainColor(Func<string>? coverColor)
    {
        try
        {
            if (coverColor is not null && Color.TryParse(coverColor(), out var own)) return own;
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, $"Set Main Button Color Fail! :{e}", FatalLevel.Normal);
        }

        return ThemeUtil.GetControlColor();
    }

    private static void Enter(Label text, Image back, CanvasGroup? group, Color color)
    {
        text.Color = Color.White;
        back.Color = color.WithAlpha(0);
        if (group is not null) group.Alpha = 0;
        group?.FadeTo(1, Seconds).Ease(Ease.OutQuart);
        back.FadeTo(1, Seconds).Ease(Ease.OutQuart);
        back.Transform.LocalScale = new(0.5f, 1);
        back.Transform.ScaleTo(1, Seconds).Ease(Ease.OutQuart);
    }
}
