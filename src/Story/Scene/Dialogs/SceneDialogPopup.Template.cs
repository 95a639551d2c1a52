namespace QuietPieces.Story;

public sealed partial class SceneDialogPopup
{
    private const float BoxHeight = 294;
    private const float BoxBottom = 62;

    internal static SceneObject Template(SceneObject parent, int order)
    {
        var root = parent.Child("SceneDialogPopup").Stretch().OwnSheet(order, touchable: true);
        root.Child("Mask").Stretch().With<Image>(static i => (i.Color, i.Bleeds, i.RaycastTarget) = (Tokens.Dim.WithAlpha(0), true, false));
        root.Child("background").Stretch().With<Empty4Raycast>(static e => e.Bleeds = true).With<MgrInput>().With<MainAction>();
        var bottom = root.Child("Bottom").Stretch().With<CanvasGroup>();
        var portraits = bottom.Child("imgPortrait").Stretch();
        var left = Point(portraits, "LeftPoint", Anchor.BottomLeft, 362);
        Point(portraits, "RightPoint", Anchor.BottomRight, -362);
        var portrait = left.Child("imgWomanS101").Size(512, 512).With<Image>(static i => i.RaycastTarget = false);
        portrait.Transform.Pivot = new Vector2(0.5f, 0);
        // The name plate hangs on this rectangle; the box itself is wider.
        var box = bottom.Child("uiDialogBg").Size(_Global.CanvasWidth - 226, 226).At(Anchor.Bottom, 0, BoxBottom + 68);
        var paper = box.Child("uiDialogBg").Size(_Global.CanvasWidth - 2 * Tokens.PageMargin, BoxHeight).At(Anchor.Bottom, 0, -68)
            .CardLook(Tokens.PopupCorner);
        paper.Get<Image>()!.RaycastTarget = false;
        paper.Child("txt_Contain").Stretch(new Edges(76, 52, 90, 88)).With<DialogText>().Text("", 42, weight: 800, align: Anchor.TopLeft)
            .With<TextTween>();
        var plate = box.Child("uiDialogName").Size(180, 76).Fill(Tokens.Teal, 38).Shadow(near: true)
            .With<HorizontalLayout>(static l => (l.Padding, l.Align) = (new Edges(48, 0, 48, 0), Anchor.Center))
            .With<FitToContent>(static f => f.Width = true);
        plate.Get<Image>()!.RaycastTarget = false;
        plate.Child("txt_Title").Size(100, 60).Text("", 36, Color.White, 900, Anchor.Bottom).With<Label>(static l => l.Wrap = false);
        box.Child("iconDialogNext").Icon("ResArt/Image/Icons/caretRight", 50, Tokens.Teal).At(Anchor.BottomRight, -14, -30);
        var skip = root.Child("Top").Stretch().With<WindowWide>().Child("btn_Skip").Size(Tokens.RoundButton, Tokens.RoundButton).At(Anchor.TopRight, -60, -28)
            .CardLook(Tokens.RoundButton / 2);
        skip.Child("Icon").Picture("skip", 50, 50, Tokens.Ink).At(Anchor.Center);
        skip.Child("btn_SkipArea").Stretch(new Edges(-24, -24, -24, -24)).With<Empty4Raycast>().With<MgrInput>();
        root.With<ClipPlayer>(static c =>
        {
            c.Add(Appears(), DialogBoxAppear);
            c.Add(Goes(), DialogBoxDisappear);
            c.Add(new Clip().Add(Arrow, ClipProperty.X, new Curve(new(0, -44), new(0.25f, -14))), DialogBoxArrowAppear);
            c.Add(Invites(), DialogBoxArrowLoop);
        }).With<SceneDialogPopup>();
        root.Active = false;
        return root;
    }

    private const string Arrow = "Bottom/uiDialogBg/iconDialogNext";

    /// <summary>On the box's upper edge.</summary>
    private static SceneObject Point(SceneObject parent, string name, Anchor anchor, float x) =>
        parent.Child(name).Size(1, 1).At(anchor, x, BoxBottom + BoxHeight - 4);

    private static Clip Appears() => new Clip().Add("Bottom", ClipProperty.GroupAlpha, new Curve(new(0, 0), new(0.12f, 0), new(0.4f, 1)))
        .Add("Bottom", ClipProperty.Y, new Curve(new(0, -110), new(0.12f, -110), new(0.46f, 0))).At(0.46f, nameof(OnCompletedShowAnim));

    private static Clip Goes() => new Clip().Add("Bottom", ClipProperty.GroupAlpha, new Curve(new(0, 1), new(0.2f, 0)))
        .Add("Bottom", ClipProperty.Y, new Curve(new(0, 0), new(0.24f, -80))).At(0.04f, nameof(OnResetSceneScale))
        .At(0.26f, nameof(OnCompletedHideAnim));

    /// <summary>For about a minute. Who hasn't gone on by then isn't looking.</summary>
    private static Clip Invites()
    {
        const int rounds = 45;
        const float seconds = 1.2f;
        var keys = new List<CurveKey>();
        for (int i = 0; i < rounds; i++) keys.AddRange([new(i * seconds, -14), new(i * seconds + 0.3f, -4), new(i * seconds + 0.6f, -14)]);
        return new Clip().Add(Arrow, ClipProperty.X, new Curve([.. keys]));
    }
}
