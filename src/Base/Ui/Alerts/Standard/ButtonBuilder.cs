namespace QuietPieces.Base.Ui;

public enum ButtonStyle
{
    Normal,
    Highlight,
    Close,

    /// <summary>The small choice below all buttons.</summary>
    Bottom,
}

/// <summary>What a button does when the player leaves a puzzle; its icon is named after it.</summary>
public enum ExitButtonType
{
    Default,
    Exit,
    Cancel,
    ShowAds,
    Back,
    Restart,
}

/// <summary>One button of a StandardAlert. A button never closes the dialog by itself.</summary>
public sealed class ButtonBuilder
{
    public Action? OnCLick { get; private set; }

    public Color BgColor { get; private set; }

    /// <summary>From the click on; all zero keeps the colour.</summary>
    public Color BgSelectedColor { get; private set; }

    public string Text { get; private set; } = "";

    public Color TextColor { get; private set; }

    public Color TextSelectedColor { get; private set; }

    public Sprite? IconSprite { get; private set; }

    public Color IconColor { get; private set; }

    public Color IconSelectedColor { get; private set; }

    public bool IsShowUnderline { get; private set; }

    public bool IsShowIcon { get; private set; }

    /// <summary>The icon stands before the words.</summary>
    public bool IsShowLeftIcon { get; private set; }

    public Sprite? BgSprite { get; private set; }

    public Vector2? BtnSizeDelta { get; private set; }

    public bool? NeedShowTitleToContent { get; private set; }

    public ButtonBuilder SetText(string text) => With(b => b.Text = text);

    public ButtonBuilder SetBgColor(Color color) => With(b => b.BgColor = color);

    public ButtonBuilder SetBgSelectedColor(Color color) => With(b => b.BgSelectedColor = color);

    public ButtonBuilder SetTextColor(Color color) => With(b => b.TextColor = color);

    public ButtonBuilder SetTextSelectedColor(Color color) => With(b => b.TextSelectedColor = color);

    public ButtonBuilder SetIconColor(Color color) => With(b => b.IconColor = color);

    public ButtonBuilder SetIIconSelectedColor(Color color) => With(b => b.IconSelectedColor = color);

    public ButtonBuilder SetIsShowIcon(bool show) => With(b => b.IsShowIcon = show);

    public ButtonBuilder SetIsShowUnderline(bool show) => With(b => b.IsShowUnderline = show);

    /// <summary>Its name is older than the icon's place: it is the left one.</summary>
    public ButtonBuilder SetIsShowRightIcon(bool show) => With(b => b.IsShowLeftIcon = show);

    public ButtonBuilder SetIconPath(string path) => With(b => b.IconSprite = StaticResourceLoader.Load<Sprite>(path));

    public ButtonBuilder SetBgSprite(string path) => With(b => b.BgSprite = path.Length > 0 ? StaticResourceLoader.Load<Sprite>(path) : b.BgSprite);

    public ButtonBuilder SetBtnSizeDelta(Vector2 size) => With(b => b.BtnSizeDelta = size);

    public ButtonBuilder SetNeedShowIsShowTitleToContent(bool show) => With(b => b.NeedShowTitleToContent = show);

    /// <summary>With the sound of a button. A failure is reported, and the dialog stays.</summary>
    public ButtonBuilder SetOnCLick(Action action) => With(b => b.OnCLick = () =>
    {
        try
        {
            AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
            action();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, "alert button click callback failed", e, new() { ["message"] = e.Message }, FatalLevel.Normal);
        }
    });

    /// <summary>Enter presses it.</summary>
    public bool IsMain { get; private set; }

    public ButtonBuilder SetButtonStyle(ButtonStyle buttonStyle, ExitButtonType style = ExitButtonType.Default, bool isShowLeftIcon = false)
    {
        IsMain = buttonStyle == ButtonStyle.Highlight;
        switch (buttonStyle)
        {
            case ButtonStyle.Normal:
                (BgColor, TextColor) = (Tokens.Line, Tokens.Ink);
                break;
            case ButtonStyle.Highlight:
                (BgColor, TextColor) = (ThemeUtil.GetControlColor(), Color.White);
                break;
            case ButtonStyle.Close:
                (BgColor, IconColor) = (UIColorHelper.WhiteAlpha50, UIColorHelper.BlackVnt1);
                break;
            case ButtonStyle.Bottom:
                (BgColor, BgSelectedColor) = (Tokens.Paper, ThemeUtil.GetControlColor().WithAlpha(0.15f));
                (TextColor, TextSelectedColor) = (Tokens.Soft, ThemeUtil.GetControlColor());
                (IconColor, IconSelectedColor) = (Tokens.Soft, ThemeUtil.GetControlColor());
                (IsShowIcon, IsShowUnderline) = (true, false);
                SetIconPath("ResArt/Image/Common/iconDislike");
                break;
        }

        if (style == ExitButtonType.Default || !isShowLeftIcon) return this;
        SetIconPath("ResArt/Image/PicturePopup/AlertIcon" + style);
        (IsShowLeftIcon, IconColor) = (true, Color.White);
        return this;
    }

    private ButtonBuilder With(Action<ButtonBuilder> set)
    {
        set(this);
        return this;
    }
}
