namespace QuietPieces.Base.Ui;

/// <summary>Cards over a dimmed page.</summary>
internal static class AlertTemplates
{
    private const float ButtonHeight = 124;

    [Asset("Prefab/uGUI_Pad/Popup/PopupAlert")]
    [Asset("Prefab/uGUI/Popup/PopupAlert")]
    private static SceneObject PopupAlert()
    {
        var root = Dim(nameof(PopupAlert), out var box);
        box.Size(808, 537);
        Title(box, 60, 50, 106);
        Content(box, "ContentText", new Edges(70, 208, 70, 158));
        TwoButtons(box, 336, 180);
        return root;
    }

    [Asset("Prefab/uGUI/Popup/PopupAlertTip")]
    private static SceneObject PopupAlertTip()
    {
        var root = Dim(nameof(PopupAlertTip), out var box);
        box.Size(808, 500).With<VerticalLayout>(static l => (l.Padding, l.Align) = (new Edges(64, 64, 64, 72), Anchor.Top)).With<FitToContent>(static f => f.Height = true);
        Words(box, "TitleText", 48, Tokens.Ink, 900);
        Space(box, "padding1", 28);
        Words(box, "ContentText", Tokens.BodyText, Tokens.Soft, 700);
        Space(box, "padding2", 52);
        Button(box, "Button_1", 420, Tokens.Teal).With<MainAction>();
        return root;
    }

    [Asset("Prefab/uGUI/Popup/PopupAdTrackingRequestAlert")]
    private static SceneObject PopupAdTrackingRequestAlert()
    {
        var root = Dim(nameof(PopupAdTrackingRequestAlert), out var box);
        box.Size(860, 760);
        Title(box, 110, 90, 120);
        Content(box, "MidTip", new Edges(70, 230, 70, 230));
        box.Child("Close").RoundButton("ResArt/Image/Icons/x", 84, 40).At(Anchor.TopRight, -28, -28);
        TwoButtons(box, 350, 190);
        return root;
    }

    [Asset("Prefab/uGUI/Popup/PopupAlertError")]
    private static SceneObject PopupAlertError()
    {
        var root = Dim(nameof(PopupAlertError), out var box);
        box.Size(808, 480);
        box.Child("ContentText").Stretch(new Edges(70, 208, 70, 60)).Text("", Tokens.RowText, weight: 700).Fitted(lines: true);
        var button = Button(box, "Button_1", 420, Tokens.Teal).At(Anchor.Bottom, 0, 64).With<MainAction>();
        button.Find("Button_1_Text")!.With<TextLanguage>(static t => t.TextId = 103010).Get<Label>()!.Text = "OK";
        return root;
    }

    /// <summary>The dimmed page catches every click beside the box.</summary>
    internal static SceneObject Dim(string name, out SceneObject box)
    {
        var root = new SceneObject(name).Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Dim, true));
        box = root.Child("PopupPanel").CardLook(Tokens.PopupCorner);
        return root;
    }

    private static SceneObject Button(SceneObject box, string name, float width, Color? color = null)
    {
        var button = box.Child(name).Size(width, ButtonHeight).Fill(color ?? Color.White, ButtonHeight / 2).With<PressLook>();
        button.Child(name + "_Text").Stretch(new Edges(32, 0, 32, 0)).Text("", 42, Color.White, 900).Fitted();
        return button;
    }

    private static void TwoButtons(SceneObject box, float width, float fromMiddle)
    {
        Button(box, "Button_1", width).At(Anchor.Bottom, -fromMiddle, 64).With<MainAction>();
        Button(box, "Button_2", width).At(Anchor.Bottom, fromMiddle, 64);
    }

    /// <summary>Fills the width but for its margins, this far from the top.</summary>
    private static void Title(SceneObject box, float margin, float top, float height)
    {
        var title = box.Child("TitleText").Wide(margin, height).Text("", 48, weight: 900).Fitted(lines: true).Transform;
        title.AnchoredPosition = new Vector2(0, -top);
    }

    private static void Content(SceneObject box, string name, Edges room) =>
        box.Child(name).Stretch(room).Text("", Tokens.BodyText, Tokens.Soft, 700).Fitted(lines: true);

    private static void Words(SceneObject box, string name, float size, Color color, int weight) =>
        box.Child(name).Size(680, size).Text("", size, color, weight).With<FitToContent>(static f => f.Height = true);

    private static void Space(SceneObject box, string name, float height) => box.Child(name).Size(10, 0).With<LayoutElement>(e => e.MinHeight = height);
}
