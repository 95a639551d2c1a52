namespace QuietPieces.Game.Ui;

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
        box.Child("TitleText").Stretch(new Edges(60, 0, 60, 0)).Line(50, 106).Text("", 48, weight: 900).Fitted(lines: true);
        box.Child("ContentText").Stretch(new Edges(70, 208, 70, 158)).Text("", Tokens.BodyText, Tokens.Soft, 700).Fitted(lines: true);
        Button(box, "Button_1", 336).At(Anchor.Bottom, -180, 64);
        Button(box, "Button_2", 336).At(Anchor.Bottom, 180, 64);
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
        Button(box, "Button_1", 420, Tokens.Teal);
        return root;
    }

    [Asset("Prefab/uGUI/Popup/PopupAdTrackingRequestAlert")]
    private static SceneObject PopupAdTrackingRequestAlert()
    {
        var root = Dim(nameof(PopupAdTrackingRequestAlert), out var box);
        box.Size(860, 760);
        box.Child("TitleText").Stretch(new Edges(110, 0, 110, 0)).Line(90, 120).Text("", 48, weight: 900).Fitted(lines: true);
        box.Child("MidTip").Stretch(new Edges(70, 230, 70, 230)).Text("", Tokens.BodyText, Tokens.Soft, 700).Fitted(lines: true);
        box.Child("Close").RoundButton("ResArt/Image/Icons/x", 84, 40).At(Anchor.TopRight, -28, -28);
        Button(box, "Button_1", 350).At(Anchor.Bottom, -190, 64);
        Button(box, "Button_2", 350).At(Anchor.Bottom, 190, 64);
        return root;
    }

    [Asset("Prefab/uGUI/Popup/PopupAlertError")]
    private static SceneObject PopupAlertError()
    {
        var root = Dim(nameof(PopupAlertError), out var box);
        box.Size(808, 480);
        box.Child("ContentText").Stretch(new Edges(70, 208, 70, 60)).Text("", Tokens.RowText, weight: 700).Fitted(lines: true);
        var button = Button(box, "Button_1", 420, Tokens.Teal).At(Anchor.Bottom, 0, 64);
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

    private static void Words(SceneObject box, string name, float size, Color color, int weight) =>
        box.Child(name).Size(680, size).Text("", size, color, weight).With<FitToContent>(static f => f.Height = true);

    private static void Space(SceneObject box, string name, float height) => box.Child(name).Size(10, 0).With<LayoutElement>(e => e.MinHeight = height);

    /// <summary>Fills the width, this far from the top.</summary>
    private static SceneObject Line(this SceneObject o, float top, float height)
    {
        var r = o.Transform;
        (r.AnchorMin, r.AnchorMax) = (new Vector2(0, 1), new Vector2(1, 1));
        (r.OffsetMin, r.OffsetMax) = (r.OffsetMin with { Y = -top - height }, r.OffsetMax with { Y = -top });
        return o;
    }
}
