namespace QuietPieces.Game.Play;

/// <summary>Opens the choice of grounds for the table, and stays coloured while it is open.</summary>
public sealed class JigsawThemeBtn : AdapterSafeTop
{
    public void AddToCorePlayButtonLayout() => AddToCorner();

    public override CorePlayButtonLayoutPositionPriority GetPriority() => CorePlayButtonLayoutPositionPriority.ThemeJigsaw;

    protected override bool SetIsClickChangeColor() => true;

    protected override void OnClick(bool onDown)
    {
        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
        if (!onDown) return;
        // The grounds open where a tip about the tools may still stand.
        MgrToast.HideToast<ToastCommonHint>();
        MgrUI.instance.Push<PopupThemeSelect>(null, Transform, (Action)OnClosePopupPanel);
    }

    private void OnClosePopupPanel()
    {
        if (!Owner.Alive()) return;
        SetBtnDown(false);
        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
    }
}
