namespace QuietPieces.Base.Ui;

/// <summary>Asks something: two buttons.</summary>
public sealed class PopupAlert : ModelAlert<PopupAlertModel>
{
    protected override string GetPrefabPath() => _Global.IsPad ? "Prefab/uGUI_Pad/Popup/PopupAlert" : "Prefab/uGUI/Popup/PopupAlert";

    protected override void Fill(PopupAlertModel model)
    {
        bool pad = _Global.IsPad;
        Label title = LabelAt("PopupPanel/TitleText"), content = LabelAt("PopupPanel/ContentText"), second = LabelAt("PopupPanel/Button_2/Button_2_Text");
        popupPanel.SizeDelta = pad ? new Vector2(808, 537) : new Vector2(824, 557);
        (title.FontSize, content.FontSize) = pad ? (48, 36) : (54, 42);
        (title.Text, content.Text, second.Text) = (model.title, model.content, model.button_2_title);
        LabelAt("PopupPanel/Button_1/Button_1_Text").Text = model.button_1_title;
        (title.Color, content.Color, second.Color) = (Tokens.Ink, Tokens.Soft, Tokens.Ink);
        panel.Find("PopupPanel/Button_1")!.Get<Image>()!.Color = ThemeUtil.GetControlColor();
        panel.Find("PopupPanel/Button_2")!.Get<Image>()!.Color = Tokens.Line;
    }

    protected override void AddButtonAction()
    {
        if (model is null) return;
        WireBackground(model.dissolveByTouchBackground, model.backGroundAction);
        Wire("Button_1", model.pressedAction_1);
        Wire("Button_2", model.pressedAction_2);
    }
}
