namespace QuietPieces.Game.Gallery;

/// <summary>A tag of My Puzzles. That of the favourites has a dot while there are new ones.</summary>
public sealed class MyArtTagItem : Component
{
    private const float Seconds = 0.3f;
    [Setting] public Image _pill = null!;
    [Setting] public Label _text = null!;
    [Setting] public Label _count = null!;
    [Setting] public Image _prompt = null!;
    private MyArtTagVm _vm = null!;

    public void OnBind(MyArtTagVm tag)
    {
        _vm = tag;
        _text.Text = tag.TagDisplayName;
        tag.AddListener(Selected);
        _pill.SetAlpha(tag.Selected ? 0 : 1);
        _text.Color = ColorOf(tag.Selected);
        MgrInput.Get(Owner.Find("ClickScope")!).onClick = _ => Click();
        ShowPrompt(false);
        if (tag.Tag != MyArtTagVm.TagEnum.Favorite) return;
        ShowPrompt(MyArtRedDotMgr.GetRedDotMgr().FavoriteRedDotEnable());
        MyArtRedDotMgr.GetRedDotMgr().AddMyArtRedDotListener(ShowPrompt);
    }

    /// <summary>Stands behind the name; none for 0.</summary>
    public void ShowCount(int count)
    {
        _count.Text = count > 0 ? $"{count}" : "";
        float room = count > 0 ? _count.PreferredWidth + 12 : 0;
        _text.Transform.AnchoredPosition = new Vector2(-room / 2, 0);
        _count.Transform.AnchoredPosition = new Vector2(_text.PreferredWidth / 2 + 12 - room / 2, 0);
    }

    protected override void OnDestroy()
    {
        _vm.RemoveListener(Selected);
        MyArtRedDotMgr.GetRedDotMgr().RemoveMyArtRedDotListener(ShowPrompt);
    }

    private void Click()
    {
        if (_vm.Selected) return;
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        QelAppLogUtil.LogAppAction("my_art_tab_name", QelAppLogUtil.PLATFORM_ES, "my_art_tab_click", _vm.TagName);
        _vm.OnTagSelected(true);
    }

    /// <summary>The dark pill shows through the chosen one.</summary>
    private void Selected(MyArtTagVm tag, bool selected)
    {
        // Behind another page it can't be seen to fade, and the choice of pieces for a new photo would keep a picture of it half way.
        float seconds = Owner.ActiveInScene ? Seconds : 0;
        _pill.FadeTo(selected ? 0 : 1, seconds);
        _text.ColorTo(ColorOf(selected), seconds);
        if (!selected) ShowCount(0);
    }

    private static Color ColorOf(bool selected) => selected ? Color.White : Tokens.Soft;

    private void ShowPrompt(bool show) => _prompt.Owner.Active = show;
}
