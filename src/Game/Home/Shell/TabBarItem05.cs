namespace QuietPieces.Game.Home;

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
        (string name, int id, string label) = Look();
        text.Text = QelLanguage.GetTextWithId(id, label);
        _icon = StaticResourceLoader.Load<Sprite>("ResArt/Image/Common/" + name);
        _iconLine = StaticResourceLoader.Load<Sprite>($"ResArt/Image/Common/{name}Line");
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

    private (string Name, int Id, string Label) Look()
    {
        switch (TabType)
        {
            case CanvasMain.TabType.Gallery: return ("uiTabGallery", 101000, "Explore");
            case CanvasMain.TabType.Today: return ("uiTabHome", 100101, "Home");
            case CanvasMain.TabType.MyArt: return ("uiTabMyPuzzles", 100102, "My Puzzles");
            case CanvasMain.TabType.Daily: return ("uiTabDaily", 100103, "Daily");
            case CanvasMain.TabType.Story: return ("uiTabStory", 991068, "Story");
            default:
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, $"Can not find TabType: {TabType}", FatalLevel.Normal);
                return ("uiTabToday", 0, "");
        }
    }
}
