/*
 * Builds the object tree of the story page in code: side lights, picture edges, bubble areas, the
 * bar at the top and the popups. Template makes the children, lets Fade, ProgressBar, Stars,
 * Slides and AddPopups build their parts, and gives the components references to what they work
 * with. The order matters, since a With callback looks up components that must already be on their
 * objects. ScenePage itself goes on last, when the tree beneath it is complete.
 */
namespace QuietPieces.Story;

public sealed partial class ScenePage
{
    private const float BarHeight = 98;

    /// <summary>The widest pill of golden pieces, and what keeps the things at the top apart.</summary>
    private const float StarsWidth = 320, TopGap = 16;

    /// <summary>Sheets within the page's band. The scene itself lies below them all, with its own effects.</summary>
    private const int Bubbles = 5, Controls = 8, Speech = 30, NewItems = 35, FinishCard = 50, Cover = 59;

    [Asset("MainStory/Prefab/UIStoryRoot")]
    private static SceneObject Template()
    {
        var root = new SceneObject("UIStoryRoot").Stretch().With<Canvas>(static c => c.Bleeds = true).With<Raycaster>();
        var old = root.Child("Light").Stretch().With<Image>(static i => i.Bleeds = true);
        var @new = root.Child("NewLight").Stretch().With<Image>(static i => i.Bleeds = true).Hide();
        var page = root.Child("ScenePage").Stretch();
        var place = page.Child("Place").Stretch();
        var floatBg = place.Child("FloatBg").Size(_Global.CanvasWidth, _Global.CanvasHeight);
        RawImage[] fades = [Fade(floatBg, "Left", new(-1, 0)), Fade(floatBg, "Right", new(1, 0)), Fade(floatBg, "Top", new(0, 1)), Fade(floatBg, "Bottom", new(0, -1))];
        root.With<SideLight>(l => (l.old, l.@new, l.fades, l.floatBg) = (old.Get<Image>()!, @new.Get<Image>()!, fades, floatBg.Transform));
        // Takes the clicks that no bubble takes.
        var things = page.Child("Things").Stretch().With<Empty4Raycast>(static e => e.Bleeds = true).With<MgrInput>();
        // Place comes before Things among the page's children, so it is this sheet that lifts the
        // bubbles above the surface that takes the remaining clicks.
        var areas = place.Child("Areas").Stretch().OwnSheet(Bubbles, touchable: true);
        var area = BubbleTemplates.Area(areas);
        var burst = RepairTemplates.Replacement(page);
        var top = page.Child("Top").Stretch().OwnSheet(Controls, touchable: true).With<WindowWide>();
        var back = top.Child("BackBtn").RoundButton("ResArt/Image/Icons/caretLeft").At(Anchor.TopLeft, Tokens.PageMargin, -28)
            .With<MgrInput>();
        back.With<BackButton>(b => b.button = back.Get<MgrInput>()!);
        var bar = ProgressBar(top);
        var stars = Stars(top);
        page.With<SceneViewUIAni>(a => a.iconAniConfig = Slides(page, back, bar, stars));
        // SceneRest and SceneViewUIAni must be on the page by now, as the callback below looks
        // both up there.
        page.With<SceneRest>().With<SceneView>(v =>
        {
            (v.backButton, v.progressBar, v.starView) = (back, bar.Get<ActionProgressBar>()!, stars.Get<StarView>()!);
            (v.floatBg, v.interactionArea, v.itemReplacement) = (floatBg.Transform, area.Get<InteractionArea>()!, burst);
            (v.place, v.things) = (place, things.Get<MgrInput>()!);
            (v.uiAniControl, v.light, v.rest) = (page.Get<SceneViewUIAni>()!, root.Get<SideLight>()!, page.Get<SceneRest>()!);
            v.getItemAudioClip = StaticResourceLoader.Load<AudioClip>("MainStory/Audio/story_star");
            v.putItemAudioClip = StaticResourceLoader.Load<AudioClip>("MainStory/Audio/story_sparkle");
        });
        AddPopups(page);
        page.With<ScenePage>();
        return root;
    }

    /// <summary>Along one edge of the picture.</summary>
    private static RawImage Fade(SceneObject floatBg, string name, Vector2 outwards)
    {
        var side = floatBg.Child(name).With<RawImage>(static i => i.RaycastTarget = false).With<FadesInward>(f => f.outwards = outwards).Hide();
        var r = side.Transform;
        // The axis along the edge. Left, (-1, 0), gives (0, 1), a pivot of (0, 0.5) and anchors
        // from (0, 0) to (0, 1): the full height at the left border, reaching inwards. Top gives
        // (1, 0), a pivot of (0.5, 1) and anchors from (0, 1) to (1, 1). The pivot is set first
        // because the anchors are worked out from it.
        var along = Vector2.One - Vector2.Abs(outwards);
        r.Pivot = (Vector2.One + outwards) / 2;
        (r.AnchorMin, r.AnchorMax) = (r.Pivot - along / 2, r.Pivot + along / 2);
        return side.Get<RawImage>()!;
    }

    private static void AddPopups(SceneObject page)
    {
        // The image fades to its own depth; the sheets want it lighter than that.
        var cover = page.Child("Cover").Stretch().OwnSheet(Cover, touchable: true).With<CanvasGroup>(static g => g.Alpha = 0.65f);
        // Its own alpha and that of the group multiply: an image faded to 0.8 is seen at 0.8 *
        // 0.65 = 0.52.
        var dark = cover.Child("Dark").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Dim.WithAlpha(0), true)).Hide();
        cover.With<PopupFullScreenCoverImage>(c => c.image = dark.Get<Image>());
        var talk = SceneDialogPopup.Template(page, Speech);
        var items = RepaireBuildShowPopup.Template(page, NewItems);
        var card = FinishCards.Plain(page, FinishCard);
        var likeCard = FinishCards.WithLike(page, FinishCard);
        var guide = LockGuidePopup.Template(page);
        page.With<MainStoryPopups>(p =>
        {
            (p.popupFullScreenCoverImage, p.sceneDialogPopup, p.repairBuildShowPopup) = (cover.Get<PopupFullScreenCoverImage>()!,
                talk.Get<SceneDialogPopup>()!, items.Get<RepaireBuildShowPopup>()!);
            (p.sceneFinishPopup, p.sceneFinishPopupWithLickButton, p.lockGuidePopupGo) = (card.Get<SceneFinishPopup>()!,
                likeCard.Get<SceneFinishPopupWithLickButton>()!, guide);
        });
    }

    /// <summary>A white pill with golden fields and their count.</summary>
    private static SceneObject ProgressBar(SceneObject top)
    {
        // left and right are the pill's margins beside the fields; the wider right one holds the
        // count.
        const float widest = 570, height = 52, left = 30, right = 144;
        // On a phone's page the fields share what the button and the golden pieces leave.
        float room = Screen.Width - 2 * (Tokens.PageMargin + TopGap) - Tokens.RoundButton - StarsWidth - left - right;
        // A full bar of 570 stays in the middle. A narrower one is centred between the button and
        // the golden pieces, and that middle is off by half the difference of their widths: a
        // button 100 wide against 320 would give -110, to the left.
        float width = MathF.Min(widest, room), aside = room < widest ? (Tokens.RoundButton - StarsWidth) / 2 : 0;
        var bar = top.Child("ProgressBar").Size(width, height).Top(58);
        // The bar's own size covers the fields alone, and the pill reaches 144 - 30 = 114 further
        // out on the right than on the left. Moving the bar left by half of that, 57, centres the
        // whole pill.
        bar.Transform.AnchoredPosition += new Vector2(aside - (right - left) / 2, 0);
        bar.Child("Bg").Size(left + width + right, BarHeight).At(Anchor.Center, (right - left) / 2).CardLook(BarHeight / 2);
        bar.Child("Fields").Stretch().Fill(Color.Parse("#E3DACA"), 14);
        // The offset of 144 repeats right, so the two have to change together.
        bar.Child("TextBg").Size(140, 80).At(Anchor.Right, 144).Child("txt_Number").Stretch().Text("", 46, weight: 900).Fitted();
        bar.Child("ProgressLightParticular").Size(10, 10).With<Particles>(static p => (p.Order, p.Style) = (Controls + 1, new ParticleStyle
        {
            Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark), Bursts = [(0, 18)], Life = (0.4f, 0.9f), Speed = (120, 420),
            Size = (14, 38), Spin = (-90, 90), Gravity = 160,
            ColorOverLife = [Color.White, Tokens.Gold, Tokens.Gold.WithAlpha(0)],
        })).Hide();
        var node = bar.Child("Node").Picture("seam", 24, height).At(Anchor.Left, -4).With<ActionProgressNode>().Hide();
        // Starts with no width and no colour: the gold is drawn by Body, which stretches over it,
        // while Head, Knob and the glow hang on the right end. Widening this one object therefore
        // moves them along.
        var fill = bar.Child("Progress").Size(0, height).At(Anchor.Left).With<Image>(static i =>
            (i.Color, i.RaycastTarget) = (Color.Clear, false));
        var body = fill.Child("Body").Stretch().Fill(Tokens.Gold, 14);
        var head = body.Child("Head").Size(20, height).At(Anchor.Right).Fill(Tokens.Gold);
        head.Child("Knob").Picture("knob", 24, height).At(Anchor.Right, 20);
        // 95 is half the glow's width, which puts its middle on the end of the fill.
        fill.Child("ProgressLight").Picture("glow", 190, 190, Color.Parse("#FFF1C4").WithAlpha(0)).At(Anchor.Right, 95);
        return bar.With<ActionProgressBar>(b => (b.ProgressImage, b.actionProgressNode, b.fillBody, b.fillHead) = (fill.Get<Image>(),
            node, body.Transform, head));
    }

    /// <summary>Grows with its count.</summary>
    private static SceneObject Stars(SceneObject top)
    {
        // 206 is just the start: FitToContent sets the width from icon, count, spacing and
        // padding. ProgressBar reserves StarsWidth, 320, for the pill, so a larger font or icon
        // must keep within that.
        var pill = top.Child("Star").Size(206, BarHeight).At(Anchor.TopRight, -Tokens.PageMargin, -35).CardLook(BarHeight / 2)
            .With<HorizontalLayout>(static l => (l.Padding, l.Spacing, l.Align) = (new Edges(20, 0, 48, 0), 8, Anchor.Center))
            .With<FitToContent>(static f => f.Width = true);
        var icon = pill.Child("Icon").Picture("pieceGold", 92, 92);
        // Unwrapped, so that the label grows sideways with its digits and the pill with it.
        var count = pill.Child("Count").Size(50, 70).Text("", 48, weight: 900).With<Label>(static l => l.Wrap = false)
            .With<FitToContent>(static f => f.Width = true);
        // The empty path means the icon itself. A trigger swells it to 1.2 at 0.1 and back to 1 at
        // 0.24, then it rests in Idle until the next.
        icon.With<StateAnimator>(static a =>
        {
            a.State("Idle", null);
            a.State("Change", new Clip().Add("", ClipProperty.ScaleX, new Curve(new(0, 1), new(0.1f, 1.2f), new(0.24f, 1)))
                .Add("", ClipProperty.ScaleY, new Curve(new(0, 1), new(0.1f, 1.2f), new(0.24f, 1))));
            a.Go("Idle", "Change", When.Trigger(StarView.PlayChange));
            a.Go("Change", "Idle", When.Ended);
        });
        return pill.With<StarView>(s => (s.text, s.animator, s.icon) = (count.Get<Label>()!, icon.Get<StateAnimator>()!,
            icon.Get<Image>()!));
    }

    /// <summary>All leave upwards: beside the canvas a wide window would still show them.</summary>
    private static IconAniConfig Slides(SceneObject page, SceneObject back, SceneObject bar, SceneObject stars)
    {
        (SceneObject Object, IconGroup Group)[] all = [(back, IconGroup.BackBtn), (bar, IconGroup.TopSlider), (stars, IconGroup.Star)];
        var groups = new IconAniGroup[all.Length];
        for (int i = 0; i < all.Length; i++)
        {
            var (o, group) = all[i];
            // The button gets no delay, the bar 0.05 and the golden pieces 0.1, so they move one
            // after another.
            float delay = 0.05f * i;
            o.With<IconAniInfo>(static a => (a.aniShowCurve, a.aniHideCurve) = (Ease.OutQuart, Ease.InQuad));
            o.With<IconAniGroup>(g => (g.aniType, g.iconGroup, g.delayTime, g.aniObjects) = (IconAniType.ToTop, group, delay,
                [o.Get<IconAniInfo>()!]));
            groups[i] = o.Get<IconAniGroup>()!;
        }

        // Handed over once the array is full; Template passes the returned config on to
        // SceneViewUIAni.
        return page.With<IconAniConfig>(c => c.groups = groups).Get<IconAniConfig>()!;
    }
}
