namespace QuietPieces.Base.Spare;

/// <summary>An image in a colour of the theme, unless it was given one.</summary>
public sealed class CustomImg : Image
{
    [Setting] public GroupName colorGroupName;
    [Setting] private Color _customColor;

    public enum GroupName
    {
        control_color,
        myart_tag,
        zun_toast,
    }

    public void SetColor(Color color)
    {
        if (color != _customColor) Color = _customColor = color;
    }

    public void SetAutoColor() => Color = _customColor = ThemeUtil.GetColorByType(colorGroupName.ToString(), default);

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (_customColor == default) SetAutoColor();
    }
}

/// <summary>The same for a text.</summary>
public sealed class CustomText : Label
{
    [Setting] public GroupName colorGroupName;
    [Setting] private Color _customColor;

    public enum GroupName
    {
        zun_toast_text,
        today_card_tag,
        control_color,
        today_pre_dl_text,
        story_piececount,
    }

    public void SetAutoColor() => Color = _customColor = ThemeUtil.GetColorByType(colorGroupName.ToString(), default);

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (_customColor == default || colorGroupName == GroupName.story_piececount) SetAutoColor();
    }
}
