namespace QuietPieces.Game.Settings;

public sealed partial class SlideSettings
{
    private const float RowHeight = 166;
    private const float Inset = 52;
    private const float Tile = 96;
    private const float TextLeft = Inset + Tile + 40;
    private const float Gap = 48;

    [Asset("Prefab/uGUI_Pad/Settings/SlideSetting")]
    [Asset("Prefab/uGUI/Settings/SlideSetting")]
    private static SceneObject Template()
    {
        var root = new SceneObject(nameof(SlideSettings)).Stretch().PaperLook();
        var scroll = root.Child("ScrollView").Stretch().With<Empty4Raycast>();
        var viewport = scroll.Child("Viewport").Stretch().With<RectMask>();
        var content = viewport.Child("Content").Wide(0, 2048).With<VerticalLayout>(static l => l.Padding = new Edges(0, 80, 0, 0)).With<FitToContent>(static f => f.Height = true);
        content.Transform.Pivot = new Vector2(0.5f, 1);
        scroll.With<ScrollView>(s => (s.Content, s.Viewport, s.Horizontal) = (content.Transform, viewport.Transform, false));

        var top = content.Child("Top").Wide(0, 232);
        top.Child("BtnClose").RoundButton("ResArt/Image/Icons/caretLeft").At(Anchor.TopLeft, Tokens.PageMargin, -60);
        top.Child("TextTitle").Size(1000, 100).At(Anchor.TopLeft, 216, -66).Text("", Tokens.TitleText, weight: 900, align: Anchor.Left);

        var toggle = Row(Card(content, "Block1"), nameof(SettingsToggle));
        var knob = ToggleController.Build(toggle.Child("ToggleArea").Size(132, 72).At(Anchor.Right, -Inset).Child("Toggle"));
        knob.Get<Image>()!.RaycastTarget = false;
        toggle.With<SettingsToggle>(r => (r.icon, r.nameText, r.toggle) = (Icon(toggle), Words(toggle), knob.Get<ToggleController>()!));
        content.Child("Space1").Wide(0, Gap);

        var button = Row(Card(content, "Block3"), nameof(SettingsButton));
        button.Child("Arrow").Icon("ResArt/Image/Icons/caretRight", 44, Tokens.Soft.WithAlpha(0.6f)).At(Anchor.Right, -Inset);
        button.With<SettingsButton>(r => (r.icon, r.nameText) = (Icon(button), Words(button)));
        content.Child("Space3").Wide(0, Gap);
        DropDown(Card(content, "Block4"));

        var bottom = content.Child("Bottom").Wide(0, 190);
        bottom.Child("TextVersion").Size(1200, 58).Top(24).Text("", 34, Tokens.Soft).Get<Label>()!.RaycastTarget = true;
        bottom.Child("TextUid").Size(1200, 58).Top(82).Text("", 34, Tokens.Soft);
        return root;
    }

    private static void DropDown(SceneObject card)
    {
        var whole = card.Child(nameof(DropDownButton)).Wide(0, RowHeight).With<VerticalLayout>().With<FitToContent>(static f => f.Height = true);
        var row = Row(whole, "Row");
        var chosen = row.Child("Label").Size(400, RowHeight).At(Anchor.Right, -Inset - 64).Text("", Tokens.RowText, Tokens.Soft, align: Anchor.Right);
        // The holder keeps the arrow in its place while it points down.
        row.Child("Arrow").Size(44, 44).At(Anchor.Right, -Inset).Child("Icon").Icon("ResArt/Image/Icons/caretRight", 44, Tokens.Soft.WithAlpha(0.6f)).Transform.LocalRotation = -90;
        var options = whole.Child("Options").Wide(0, 0).With<VerticalLayout>().With<FitToContent>(static f => f.Height = true);
        var option = options.Child("Option").Wide(0, 120).With<Empty4Raycast>();
        option.Child("Icon").Size(64, 64).At(Anchor.Left, Inset + 16).With<Image>(static i => i.RaycastTarget = false);
        option.Child("Text").Stretch(new Edges(TextLeft, 0, Inset, 0)).Text("", Tokens.RowText, align: Anchor.Left);
        whole.With<DropDownButton>(d => (d.icon, d.nameText, d.chosen, d.options) = (Icon(row), Words(row), chosen.Get<Label>()!, options));
    }

    private static SceneObject Card(SceneObject content, string name) => content.Child(name).Wide(Tokens.PageMargin, RowHeight).CardLook()
        .With<VerticalLayout>().With<FitToContent>(static f => f.Height = true);

    private static SceneObject Row(SceneObject card, string name)
    {
        var row = card.Child(name).Wide(0, RowHeight).With<Empty4Raycast>();
        row.Child("Tile").Size(Tile, Tile).At(Anchor.Left, Inset).Fill(Color.White, 26).Child("Icon").Size(54, 54).With<Image>(static i => i.RaycastTarget = false);
        row.Find("Tile")!.Get<Image>()!.RaycastTarget = false;
        row.Child("Name").Stretch(new Edges(TextLeft, 0, 220, 0)).Text("", Tokens.RowText, weight: 800, align: Anchor.Left).Fitted();
        row.Child("Line").Wide(0, 2).Fill(Tokens.Line).Get<Image>()!.RaycastTarget = false;
        var line = row.Find("Line")!.Transform;
        (line.AnchorMin, line.AnchorMax, line.Pivot) = (Vector2.Zero, new Vector2(1, 0), new Vector2(0.5f, 0));
        (line.OffsetMin, line.OffsetMax) = (new Vector2(TextLeft, 0), new Vector2(0, 2));
        return row;
    }

    private static Image Icon(SceneObject row) => row.Find("Tile/Icon")!.Get<Image>()!;

    private static Label Words(SceneObject row) => row.Find("Name")!.Get<Label>()!;
}
