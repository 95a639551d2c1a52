namespace QuietPieces.Game.Settings;

/// <summary>A row with an icon on its tile and words.</summary>
public abstract class SettingsRow : Component
{
    private const string Folder = "ResArt/Image/Common/SettingsToggle/";
    internal static readonly Color Blue = Color.Parse("#5B7DB8");
    private const float TileStrength = 0.14f;
    [Setting] public Image icon = null!;
    [Setting] public Label nameText = null!;

    protected void Show(string iconName, string text, Color color)
    {
        (icon.Sprite, icon.Color) = (StaticResourceLoader.Load<Sprite>(Folder + iconName), color);
        icon.Owner.Parent!.Get<Image>()!.Color = color.WithAlpha(TileStrength);
        nameText.Text = text;
    }
}

/// <summary>A row with a switch. The whole row takes the click.</summary>
public sealed class SettingsToggle : SettingsRow
{
    [Setting] public ToggleController toggle = null!;

    public void Init(ToggleItem item)
    {
        Show(item.IconName, QelLanguage.GetTextWithId(item.TextId, "Toggle Name"), item.IconColor);
        toggle.onValueChanged += item.ToggleValueChanged;
        toggle.isOn = item.IsToggleOn;
        MgrInput.Get(Owner).onClick = _ => toggle.Switching();
    }
}

/// <summary>A row that leads somewhere.</summary>
public sealed class SettingsButton : SettingsRow
{
    public void Init(ButtonItem item)
    {
        Show(item.IconName, QelLanguage.GetTextWithId(item.TextId, "Button Name"), Blue);
        MgrInput.Get(Owner).onClick = _ => item.ClickButtonAction();
    }
}
