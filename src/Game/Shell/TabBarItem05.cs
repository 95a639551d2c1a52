namespace QuietPieces.Game.Shell;

/// <summary>The icon fills with colour when its tab is chosen.</summary>
public sealed class TabBarItem05 : TabBarItemBase
{
    private const float Fills = 0.2f;

    /// <summary>The outline, in the same place.</summary>
    [Setting] public Image unSelectIcon = null!;
    [Setting] public Label text = null!;
    private Sprite? _icon;
    private Sprite? _iconLine;
    private Sequence? _sequence;

    public override void Init()
    {
        base.Init();
        InitView();
        MgrInput.Get(Owner).GrowsBelowPointer(unSelectIcon.Transform, text.Transform);
    }

    public void InitView()
    {
        var tab = Tabs.Get(TabType);
        text.Text = QelLanguage.GetTextWithId(tab.TextId, tab.Text);
        _icon = StaticResourceLoader.Load<Sprite>("ResArt/Image/Common/" + tab.Icon);
        _iconLine = StaticResourceLoader.Load<Sprite>($"ResArt/Image/Common/{tab.Icon}Line");
        (icon!.Sprite, icon.FillAmount) = (_icon, 0);
        (unSelectIcon.Sprite, unSelectIcon.Color) = (_iconLine, Tokens.Soft);
    }

    public override void Select(bool selected)
    {
        base.Select(selected);
        text.Color = selected ? ThemeUtil.GetControlColor() : Tokens.Soft;
        _sequence?.Kill(complete: true);
        _sequence = null;
        if (!selected)
        {
            icon!.FillAmount = 0;
            unSelectIcon.Color = Tokens.Soft;
            return;
        }

        var body = icon!.Transform;
        _sequence = new Sequence();
        _sequence.Append(icon.FillTo(1, Fills).Ease(Ease.OutCubic).OnStep(() => unSelectIcon.Color = Tokens.Soft.WithAlpha(1 - icon.FillAmount)))
            .Join(new Sequence().Append(body.ScaleTo(0.86f, 0.07f)).Append(body.ScaleTo(1.08f, 0.1f)).Append(body.ScaleTo(1, 0.1f)))
            .OnComplete(() => _sequence = null);
    }

    /// <summary>Without a motion, on a bar without pages.</summary>
    public void Select05(bool selected)
    {
        UpdateIcon(selected);
        text.Color = selected ? ThemeUtil.GetControlColor() : Tokens.Soft;
        (icon!.Sprite, icon.FillAmount) = (selected ? _icon : _iconLine, 1);
        unSelectIcon.Color = Color.Clear;
        ShowUnread(false);
    }
}
