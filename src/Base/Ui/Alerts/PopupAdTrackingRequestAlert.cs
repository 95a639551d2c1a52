namespace QuietPieces.Base.Ui;

public sealed class PopupAdTrackingRequestAlert : ModelAlert<PopupAdTrackingRequestAlertModel>
{
    protected override string GetPrefabPath() => "Prefab/uGUI/Popup/PopupAdTrackingRequestAlert";

    protected override void Fill(PopupAdTrackingRequestAlertModel model)
    {
        Label title = LabelAt("PopupPanel/TitleText"), content = LabelAt("PopupPanel/MidTip"), first = LabelAt("PopupPanel/Button_1/Button_1_Text");
        (title.Text, content.Text, first.Text) = (model.title, model.content, model.button_1_title);
        LabelAt("PopupPanel/Button_2/Button_2_Text").Text = model.button_2_title;
        (title.Color, content.Color, first.Color) = (Tokens.Ink, Tokens.Soft, Tokens.Ink);
        panel.Find("PopupPanel/Button_1")!.Get<Image>()!.Color = Tokens.Line;
        panel.Find("PopupPanel/Button_2")!.Get<Image>()!.Color = Tokens.Coral;
    }

    protected override void AddButtonAction()
    {
        if (model is null) return;
        WireBackground(model.dissolveByTouchBackground, model.backGroundAction);
        Wire("Close", model.pressedClose, closes: false);
        Wire("Button_1", model.pressedAction_1, closes: false);
        Wire("Button_2", model.pressedAction_2, closes: false);
    }
}
