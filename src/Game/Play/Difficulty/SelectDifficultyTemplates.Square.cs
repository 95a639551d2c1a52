namespace QuietPieces.Game.Play;

// Pages without round pieces. Only the first can come up in the game, where a setting takes round pieces away.
internal static partial class SelectDifficultyTemplates
{
    public const string Box = "Prefab/uGUI/Jigsaw/SlideSelectDifficultyBox";
    public const string Count = "Prefab/uGUI/Jigsaw/SlideSelectDifficultyCount";
    public const string RotateBible = "Prefab/uGUI/Jigsaw/SlideSelectDifficultyRotateBible";

    [Asset(Rotate)]
    private static SceneObject RotatePage()
    {
        var root = Page<JigsawSelectorView>("SlideSelectDifficultyRotate", out var card, out var parts);
        var row = OfSwitches(card.Child("RotateToggle").Size(640, SwitchHeight), 0, 0);
        return root.With<JigsawSelectDifficultyViewRotate>(v =>
        {
            Connect(v, parts);
            ConnectRotate(v, parts, RollingSwitch(row));
        });
    }

    [Asset(Box)]
    private static SceneObject BoxPage()
    {
        const float room = 28;
        var root = Page<JigsawSelectorBoxView>("SlideSelectDifficultyBox", out var card, out var parts);
        var strip = card.Child("TitleBg").Size(Width - 240, 110).Top(40).Shape(Tokens.Paper, 55);
        strip.SiblingIndex = 0;
        FadeEnds(parts.Wheel.Owner);
        var tip = card.Child("Tip").Size(Width - 120, 50).Top(902).Text("", Tokens.BodyText, Tokens.Soft).Fitted();
        var box = OfSwitches(card.Child("RotateBox").Size(115 + 108 + 3 * room, SwitchHeight), 0, 0).Shape(Tokens.Paper, SwitchHeight / 2);
        var words = box.Child("Text").Size(115, 60).Left(room).Text(QelLanguage.GetTextWithId(700017, "Rotate Pieces"), 40, weight: 800, align: Anchor.Left);
        var track = box.Child("Track").Size(108, 62).Right(room).Fill(Tokens.Line, 31).With<PressLook>();
        var knob = track.Child("Handle").Size(50, 50).At(Anchor.Center, -23).Shape(Color.White, 25);
        track.With<JigsawBoxRotateToggle>(t => (t.handleTransform, t.toggleBgImage) = (knob.Transform, track.Part<Image>()));
        return root.With<JigsawSelectDifficultyViewBox>(v =>
        {
            Connect(v, parts);
            (v.titleText, v.startText, v.tipText) = (parts.Title, parts.Start, tip.Part<Label>());
            (v.rotateText, v.titleBg, v.toggle) = (words.Transform, strip.Transform, track.Part<JigsawBoxRotateToggle>());
        });
    }

    [Asset(Count)]
    private static SceneObject CountPage()
    {
        var root = Page<JigsawSelectorView>("SlideSelectDifficultyCount", out var card, out var parts);
        parts.Wheel.pieces = parts.Title;
        var tip = OfSwitches(card.Child("BottomTip").Size(Width - 120, SwitchHeight), 0, 0).Text("", Tokens.BodyText, Tokens.Soft).Fitted();
        return root.With<JigsawSelectDifficultyViewCount>(v =>
        {
            Connect(v, parts);
            (v.bottomTip, v.startText) = (tip.Part<Label>(), parts.Start);
        });
    }

    [Asset(RotateBible)]
    private static SceneObject RotateBiblePage()
    {
        const float bar = 180;
        var root = new SceneObject("SlideSelectDifficultyRotateBible").Stretch();
        var bg = root.Child("Bg").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        var strip = bg.Child("TitleBg").Wide(0, bar).Shape(UIColorHelper.Brown193.WithAlpha(0.3f)).With<Image>(static i => i.Bleeds = true);
        var shadow = bg.Child("Shadow").Size(820, 820).Top(bar + 60).Shape(UIColorHelper.Brown193.WithAlpha(0.2f), Tokens.CardCorner);
        var picture = Picture(shadow);
        picture.Owner.At(Anchor.Center);
        var group = bg.Child("UIGroup").Size(Width, 440).At(Anchor.Bottom, 0, 290);
        var (wheel, frame, frameBegun) = Wheel<JigsawSelectorViewBible>(group);
        wheel.Owner.Top(0);
        var title = root.Child("Title").Size(_Global.CanvasWidth - 400, 90).Top(45).Text("", Tokens.SectionText, weight: 900).Fitted();
        var close = root.Child("BtnClose").RoundButton(Icons + "x").At(Anchor.TopRight, -Tokens.PageMargin, -34);
        var enter = root.Child("BtnStart").MainButton("", 800, UIColorHelper.Brown125, UIColorHelper.Brown127).Bottom(94);
        var parts = new Parts(title.Part<Label>(), close, picture, wheel, frame, frameBegun, enter, enter.Part<Label>("Face/Text"));
        var row = group.Child("RotateToggle").Size(640, SwitchHeight).Bottom(60);
        var rolling = RollingSwitch(row);
        // A plain switch takes the place of the rolling one, which still takes the clicks.
        foreach (var part in rolling.Toggle.Owner.Children) part.Active = false;
        var track = rolling.Toggle.Owner.Child("ToggleBg").Stretch(new Edges(56, 9, 56, 9)).Shape(UIColorHelper.Brown193.WithAlpha(0.3f), 31);
        var knob = track.Child("Circle").Size(50, 50).At(Anchor.Center, -23).Shape(Color.White, 25);
        return root.With<JigsawSelectDifficultyViewRotateBible>(v =>
        {
            Connect(v, parts);
            ConnectRotate(v, parts, rolling);
            (v.toggleBg, v.toggleCircle, v.titleBg) = (track.Part<Image>(), knob.Transform, strip.Transform);
        });
    }

    /// <summary>These numbers don't fade by themselves.</summary>
    private static void FadeEnds(SceneObject wheel)
    {
        foreach (bool left in new[] { true, false })
        {
            var colors = new Gradient([(0, Tokens.Card), (1, Tokens.Card)], [(0, left ? 1 : 0), (1, left ? 0 : 1)]);
            wheel.Child("Fade").Size(180, 200).At(left ? Anchor.Left : Anchor.Right).With<GradientImage>(g => (g.gradient, g.RaycastTarget) = (colors, false));
        }
    }

    private static void ConnectRotate(JigsawSelectDifficultyViewRotate view, Parts parts, (JigsawRotateToggle Toggle, Label Tip, Label On, Label Off) row)
    {
        (view.titleText, view.startText, view.backButtonBg) = (parts.Title, parts.Start, parts.Close.Transform);
        (view.toggle, view.tipText, view.onText, view.offText) = row;
    }

    /// <summary>The words to the left, the switch to the right; it says On or Off where its knob isn't.</summary>
    private static (JigsawRotateToggle Toggle, Label Tip, Label On, Label Off) RollingSwitch(SceneObject row)
    {
        const float width = 220, height = 80, knobSize = 64, edge = 8;
        var tip = row.Child("Tip").Size(400, 60).Left(0).Text("", 40, weight: 800, align: Anchor.Left).Fitted();
        var track = row.Child("Switch").Size(width, height).Right(0).Fill(Tokens.Line, height / 2);
        var off = track.Child("Off").Size(width - knobSize - 40, 60).Right(24).Text("", Tokens.BodyText, Tokens.Soft, 800).Fitted();
        var mask = track.Child("Mask").Size(0, height).At(Anchor.Left).With<RectMask>(static m => m.Radius = height / 2);
        var fill = mask.Child("Fill").Size(width, height).At(Anchor.Left).Shape(Tokens.Teal);
        var on = fill.Child("On").Size(width - knobSize - 40, 60).Left(24).Text("", Tokens.BodyText, Color.White, 800).Fitted();
        var knob = track.Child("Knob").Size(knobSize, knobSize).At(Anchor.Left, edge).Shape(Color.White, knobSize / 2);
        var icon = knob.Child("Icon").Icon(Icons + "rotate", 40, Tokens.Soft).At(Anchor.Center);
        track.With<JigsawRotateToggle>(t =>
        {
            (t.buttonTrans, t.iconTrans, t.maskTrans, t.bgTrans) = (knob.Transform, icon.Transform, mask.Transform, track.Transform);
            (t.iconImage, t.progressImage, t.button) = (icon.Part<Image>(), fill.Part<Image>(), track);
            (t.positionStart, t.positionEnd) = (edge, width - knobSize - edge);
        });
        return (track.Part<JigsawRotateToggle>(), tip.Part<Label>(), on.Part<Label>(), off.Part<Label>());
    }
}
