namespace QuietPieces.Base.Ui;

/// <summary>Tells something: one button.</summary>
public sealed class PopupAlertTip : ModelAlert<PopupAlertTipModel>
{
    protected override string GetPrefabPath() => "Prefab/uGUI/Popup/PopupAlertTip";

    protected override void Fill(PopupAlertTipModel model)
    {
        LabelAt("PopupPanel/TitleText").Text = model.title;
        LabelAt("PopupPanel/ContentText").Text = model.content;
        LabelAt("PopupPanel/Button_1/Button_1_Text").Text = model.button_1_title;
        if (string.IsNullOrEmpty(model.content)) panel.Find("PopupPanel/padding2")!.Get<LayoutElement>()!.MinHeight = 0;
        // The box has to know its height before it is put below the screen.
        Layout.Rebuild(popupPanel);
    }

    protected override void AddButtonAction()
    {
        if (model is null) return;
        WireBackground(model.dissolveByTouchBackground, model.backGroundAction);
        Wire("Button_1", model.pressedAction_1);
    }
}
