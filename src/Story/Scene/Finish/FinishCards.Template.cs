namespace QuietPieces.Story;

/// <summary>The print of a whole scene, in rays of its own light.</summary>
internal static class FinishCards
{
    private const float Width = 1064, Height = 1394, Inset = 34, PictureHeight = 1180, Tilt = 1.5f, Room = 1160, Beyond = 40;
    private static readonly (float X, float Y, float Size)[] Stars =
    [
        (1236, 96, 44), (328, 92, 56), (1420, 260, 68), (60, 560, 36), (148, 330, 80), (96, 820, 52), (118, 1320, 84), (1452, 700, 96),
        (1404, 1190, 56), (1462, 1420, 40), (212, 1640, 50), (1338, 1608, 74),
    ];
    private static readonly Color Ground = Color.Parse("#F3E2B8");

    public static SceneObject Plain(SceneObject parent, int order)
    {
        var (root, panel, control) = Begin(parent, "SceneFinishPopup", order);
        var content = control.Child("Content").Stretch();
        Fireworks(content, order);
        var card = Card(content.Child("SceneImageBg"));
        var frame = card.Child("SceneImage").Stretch(new Edges(Inset, Height - PictureHeight - Inset, Inset, Inset))
            .With<RectMask>(static m => m.Radius = 22);
        Photo(frame.Child("CacheImage"));
        Tick(card, order);
        Description(content);
        content.Child("Button").GreatButton().Bottom(184);
        Finish(root, panel, control);
        return root.With<SceneFinishPopup>(p => (p.popupPanel, p.panel) = (panel, root));
    }

    public static SceneObject WithLike(SceneObject parent, int order)
    {
        var (root, panel, control) = Begin(parent, "SceneFinishPopupWithLickButton", order);
        var card = Card(control.Child("Card"));
        var picture = control.Child("uiFinishFrame").Size(Width - 2 * Inset, PictureHeight).Top(132 + Inset)
            .With<RectMask>(static m => m.Radius = 22);
        picture.Transform.LocalRotation = card.Transform.LocalRotation;
        Photo(picture);
        var content = control.Child("Content").Stretch();
        Fireworks(content, order);
        Tick(content.Child("SceneImageBg").Size(Width, Height).Top(132), order);
        Description(content);
        content.Child("ButtonBlue").GreatButton().At(Anchor.Bottom, -96, 184);
        var like = content.Child("ButtonLike").Size(148, 148).At(Anchor.Bottom, 370, 184);
        like.Child("ButtonWhite").Stretch().Fill(Tokens.Teal, 74).With<MgrInput>();
        like.Child("ButtonRed").Stretch().Fill(Tokens.Coral, 74).With<MgrInput>().Hide();
        var thumb = like.Child("Like").Icon("ResArt/Image/PicturePopup/iconLike", 72, Color.White).At(Anchor.Center);
        thumb.Child("LikeFill").Icon("ResArt/Image/PicturePopup/iconLikeFill", 72, Color.White.WithAlpha(0)).Stretch();
        control.Child("LikeClick").Picture("ring", 260, 260, Tokens.Coral).At(Anchor.Bottom, 370, 258).Hide()
            .Transform.Pivot = new Vector2(0.5f);
        control.With<StateAnimator>(static a =>
        {
            a.State("NotLiked", null);
            a.State("Liked", Likes());
            a.Go("NotLiked", "Liked", When.Trigger(SceneFinishPopupWithLickButton.StroyFinishLike));
        });
        Finish(root, panel, control);
        return root.With<SceneFinishPopupWithLickButton>(p => (p.popupPanel, p.panel) = (panel, root));
    }

    private static (SceneObject Root, SceneObject Panel, SceneObject Control) Begin(SceneObject parent, string name, int order)
    {
        var root = parent.Child(name).Stretch().OwnSheet(order, touchable: true);
        // The card jumps a little as it comes, and its ground still reaches the window's edges.
        var light = root.Child("Light").Stretch(Edges.All(-Beyond)).With<Image>(static i => i.Bleeds = true);
        var ground = root.Child("Ground").Stretch(Edges.All(-Beyond)).With<Image>(static i => (i.Color, i.Bleeds) = (Ground, true));
        root.With<FinishGround>(g => (g.light, g.ground) = (light.Get<Image>()!, ground.Get<Image>()!));
        var panel = root.Child("PopupPanel").Stretch();
        panel.Child("Rays").Picture("rays", 3400, 3400, Color.Parse("#FFFBEA").WithAlpha(0.75f)).At(Anchor.Center, 0, 140);
        panel.Child("Glow").Picture("glow", 2300, 2300, Color.Parse("#FFF8E0").WithAlpha(0.9f)).At(Anchor.Center, 0, 140);
        foreach (var (i, (x, y, size)) in Stars.Index())
        {
            panel.Child("Star").Icon(Look.Spark, size, i % 3 == 1 ? Color.White : Tokens.Gold)
                .At(Anchor.TopLeft, x - size / 2, size / 2 - y);
        }

        return (root, panel, panel.Child("SceneFinishAniControl").Stretch());
    }

    private static void Finish(SceneObject root, SceneObject panel, SceneObject control)
    {
        control.With<ClipPlayer>(static c => c.Add(Celebrates(), SceneFinishAniControl.Appear)).With<SceneFinishAniControl>();
        panel.Transform.Pivot = new Vector2(0.5f);
        // A phone has no room for the tilted card as it is.
        panel.Transform.LocalScale = new Vector2(MathF.Min(1, _Global.CanvasWidth / Room));
        root.Active = false;
    }

    private static SceneObject Card(SceneObject card)
    {
        card.Size(Width, Height).Top(132).Fill(Color.White, 44).Shadow();
        card.Transform.LocalRotation = Tilt;
        return card;
    }

    private static void Photo(SceneObject o)
    {
        if (o.Name == "CacheImage") o.Stretch();
        var display = o.Child("display").Stretch().With<RawImage>(static i => i.RaycastTarget = false);
        display.With<CacheImageDefaultDisplay>(d => d._displayImage = display.Get<RawImage>()!);
        o.With<CacheImage>(c => c.display = display.Get<CacheImageDefaultDisplay>());
    }

    private static void Tick(SceneObject card, int order)
    {
        var done = card.Child("Done").Size(92, 92).At(Anchor.BottomRight, -62, Height - PictureHeight + 24).Fill(Tokens.Teal, 46);
        done.Child("Icon").Icon("ResArt/Image/Icons/check", 54, Color.White);
        card.Child("StoryFinishTick").Size(10, 10).At(Anchor.BottomRight, -108, Height - PictureHeight + 70)
            .With<Particles>(p => (p.Order, p.Style) = (order + 2, Sparks(14, (120, 340), (14, 34))));
    }

    private static void Description(SceneObject content)
    {
        var words = content.Child("Description").Size(Width - 100, 130).Top(132 + Inset + PictureHeight + 24);
        (words.Transform.LocalRotation, words.Transform.AnchoredPosition) = (Tilt, words.Transform.AnchoredPosition + new Vector2(16, 0));
        words.Child("Text").Size(Width - 100, 120).At(Anchor.Center).Text("", 56, weight: 900).Fitted(lines: true);
    }

    /// <summary>Its darker edge is a shadow without blur: the words lie on the button itself.</summary>
    private static SceneObject GreatButton(this SceneObject o)
    {
        o.Size(720, Tokens.MainButtonHeight - Tokens.MainButtonEdge).Fill(Tokens.Teal,
            (Tokens.MainButtonHeight - Tokens.MainButtonEdge) / 2)
            .With<SoftShadow>(static s => s.Layer(new Vector2(0, -Tokens.MainButtonEdge), 0, Tokens.TealDeep)).With<PressLook>()
            .With<MgrInput>().With<MainAction>();
        o.Child("Text").Stretch(new Edges(40, 0, 40, 0)).Text("", Tokens.MainButtonText, Color.White, 900).Fitted();
        return o;
    }

    private static void Fireworks(SceneObject content, int order)
    {
        (float X, float Y)[] places = [(-560, 520), (580, 640), (610, -760)];
        for (int i = 0; i < places.Length; i++)
        {
            content.Child($"FinishFirework{i + 1}").Size(10, 10).At(Anchor.Center, places[i].X, places[i].Y)
                .With<Particles>(p => (p.Order, p.Style) = (order + 2, Sparks(34, (260, 760), (16, 50))));
        }

        content.Child("StoryFinishStay").Size(10, 10).At(Anchor.Center, 0, 140)
            .With<Particles>(p => (p.Order, p.Style) = (order + 1, new ParticleStyle
        {
            Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark), Duration = 9, Rate = 5, Life = (1.8f, 3.2f), Speed = (240, 430),
            Size = (26, 64), Spin = (-30, 30),
            ColorOverLife = [Color.White.WithAlpha(0), Color.White, Tokens.Gold, Tokens.Gold.WithAlpha(0)],
        }));
    }

    private static ParticleStyle Sparks(int count, (float, float) speed, (float, float) size) => new()
    {
        Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark), Bursts = [(0, count)], Life = (0.7f, 1.6f), Speed = speed, Size = size,
        Spin = (-120, 120), Gravity = 240,
        ColorOverLife = [Color.White, Tokens.Gold, Tokens.Coral, Tokens.Gold.WithAlpha(0)],
    };

    /// <summary>The print falls into place and stays; words and button follow.</summary>
    private static Clip Celebrates() => new Clip()
        .At(0.15f, nameof(SceneFinishAniControl.PlayStoryFinishStayParticle))
        .At(0.3f, nameof(SceneFinishAniControl.PlayFinishFirework1Particle))
        .At(0.55f, nameof(SceneFinishAniControl.PlayStoryFinishTickParticle))
        .At(0.8f, nameof(SceneFinishAniControl.PlayFinishFirework2Particle))
        .At(1.3f, nameof(SceneFinishAniControl.PlayFinishFirework3Particle));

    private static Clip Likes()
    {
        const string like = "Content/ButtonLike/";
        return new Clip().Add(like + "ButtonRed", ClipProperty.Alpha, new Curve(new(0, 0), new(0.15f, 1)))
            .Add(like + "Like/LikeFill", ClipProperty.Alpha, new Curve(new(0, 0), new(0.15f, 1)))
            .Add(like + "Like", ClipProperty.ScaleX, new Curve(new(0, 0.6f), new(0.18f, 1.25f), new(0.32f, 1)))
            .Add(like + "Like", ClipProperty.ScaleY, new Curve(new(0, 0.6f), new(0.18f, 1.25f), new(0.32f, 1)))
            .Add("LikeClick", ClipProperty.Active, new Curve(new(0, 1), new(0.44f, 1), new(0.45f, 0)))
            .Add("LikeClick", ClipProperty.Alpha, new Curve(new(0, 1), new(0.44f, 0)))
            .Add("LikeClick", ClipProperty.ScaleX, new Curve(new(0, 0.5f), new(0.44f, 1.3f)))
            .Add("LikeClick", ClipProperty.ScaleY, new Curve(new(0, 0.5f), new(0.44f, 1.3f)));
    }
}
