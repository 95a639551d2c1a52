namespace QuietPieces.Base.Ui;

/// <summary>Says what went wrong; the message is its only parameter.</summary>
public sealed class PopupAlertError : BasePopupUi
{
    public override PageSourceType GetDefaultPageName() => PageSourceType.Unknown;

    public override void OnCreated()
    {
        base.OnCreated();
        if (_param is [string message, ..]) panel.Find("PopupPanel/ContentText")!.Get<Label>()!.Text = message;
        MgrInput.Get(panel.Find("PopupPanel/Button_1")!).onClick = _ => MgrUI.instance.Pop(this, null);
    }

    protected override string GetPrefabPath() => "Prefab/uGUI/Popup/PopupAlertError";
}
