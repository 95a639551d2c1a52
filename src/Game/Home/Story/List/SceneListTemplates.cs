namespace QuietPieces.Game.Home;

/// <summary>The cells of the list: a card with the scene's picture at its left.</summary>
internal static partial class SceneListTemplates
{
    public const string Folder = "MainStory/Prefab/SceneList/";
    public const string List = Folder + "SceneListRecycleView";
    private const string Lock = "Card/Lock", Closed = Lock + "/Body/Closed", Open = Lock + "/Body/Open";
    private const float PictureRatio = 1416 / 680f, Disc = 112, Tick = 80, Corner = 48;
    private static readonly Color Veil = Color.Parse("#E9DFCE").WithAlpha(0.42f);
    private static readonly Color Dark = Tokens.Ink.WithAlpha(0.86f);

    /// <summary>Sparks fly over the list, wherever it stands.</summary>
    private const int SparksOrder = 27;

    /// <summary>So far the pop-up's list goes on at both sides: a card grows below the pointer.</summary>
    public const float BesideCards = 24;

    /// <summary>As wide as the cells of the pop-up.</summary>
    public static float NormalWidth => MathF.Min(1164, _Global.CanvasWidth - 160);

    /// <summary>On a small screen the picture leaves more room for the words.</summary>
    private static Measures Tab => new(_Global.CanvasWidth - 2 * Tokens.PageMargin, 350, 34, _Global.IsPad ? 800 / 1416f : 0.44f, Tokens.SectionText, 40, Tokens.Card);

    private static Measures Normal => new(NormalWidth, 316, 28, 660 / 1164f, 52, Tokens.BodyText, Tokens.Paper);

    [Asset(List)]
    private static SceneObject Build()
    {
        var view = new SceneObject("SceneListRecycleView").Stretch();
        view.ScrollContent<ScrollRectFaster>(vertical: true);
        return view;
    }

    [Asset(Folder + "SceneListItem_0")]
    private static SceneObject NormalItem()
    {
        var m = Normal;
        var root = Cell(m, out var card);
        return root.With<SceneListItem>(item => SetUp(item, m, root, card, card.Child("GoOn").At(Anchor.TopLeft, m.Words, -200), 260, 88));
    }

    [Asset(Folder + "SceneListItem_1")]
    private static SceneObject TabItem()
    {
        const float height = 44, button = 216;
        var m = Tab;
        float width = MathF.Max(120, m.Width - m.Words - button - 80);
        var root = Cell(m, out var card);
        card.Shadow(near: true);
        var info = card.Child("AllProgressInfo").Size(width, 100).At(Anchor.TopLeft, m.Words, -220);
        info.Child("txt_Progress").Size(width, 48).At(Anchor.TopLeft).Text("", 40, weight: 900, align: Anchor.Left);
        info.Child("Groove").Size(width, height).At(Anchor.BottomLeft).Shape(Color.Parse("#E3DACA"), 14);
        var bar = info.Child("img_Progress").Size(0, height).At(Anchor.BottomLeft).Shape(Tokens.Gold, 14);
        var seam = info.Child("Seam").Size(20, height).At(Anchor.BottomLeft).With<Image>(static i =>
            (i.Sprite, i.RaycastTarget) = (StaticResourceLoader.Load<Sprite>("ResArt/Image/Story/seam"), false)).Hide();
        seam.Transform.Pivot = new Vector2(0.5f, 0);
        return root.With<SceneListTabItem>(item =>
        {
            SetUp(item, m, root, card, card.Child("GoOn").At(Anchor.TopRight, -44, -216), button, 104);
            (item.obj_AllProgressInfo, item.txt_Progress, item.img_Progress) = (info, info.Part<Label>("txt_Progress"), bar.Transform);
            (item.seam, item.PROGRESSBARMAXVALUE) = (seam, width);
        });
    }

    /// <summary>Empty: the story is all there, and nothing is promised.</summary>
    [Asset(Folder + "SceneListComingSoonItem_0")]
    [Asset(Folder + "SceneListComingSoonItem_1")]
    private static SceneObject Last() => new SceneObject("SceneListComingSoonItem").Wide(0, 1).With<SceneListComingSoonItem>();

    private static SceneObject Cell(Measures m, out SceneObject card)
    {
        var root = new SceneObject("SceneListItem").Size(m.Width, m.Height + m.Gap).At(Anchor.Top);
        card = root.Child("Card").Size(m.Width, m.Height).At(Anchor.Top).Fill(m.Ground, m.Corner);
        // The card grows and gives way about its middle.
        card.Transform.Pivot = new Vector2(0.5f);
        card.Transform.AnchoredPosition = new Vector2(0, -m.Height / 2);
        return root;
    }

    private static void SetUp(SceneListItem item, Measures m, SceneObject root, SceneObject card, SceneObject button, float buttonWidth,
        float buttonHeight)
    {
        float words = m.Width - m.Words - 40;
        var window = card.Child("Frame").Stretch().With<RectMask>(r => r.Radius = m.Corner).Child("Window").Left(0).Size(m.Picture, m.Height)
            .With<RectMask>();
        float wide = MathF.Max(m.Picture, m.Height * PictureRatio);
        var picture = CacheImage.Build(window.Child("CacheImage").Size(wide, wide / PictureRatio), Tokens.Line);
        var mask = window.Child("Mask").Stretch().Shape(Veil);
        var chapter = card.Child("txt_Chapter").At(Anchor.TopLeft, m.Words, m.Above - 30).Size(words, 80).Text("", m.Title, weight: 900, align: Anchor.Left).Fitted();
        var description = card.Child("txt_Des").At(Anchor.TopLeft, m.Words, m.Above - 112).Size(words, 92).Text("", m.Text, align: Anchor.TopLeft).Fitted(lines: true);
        var locked = card.Child("txt_Lock").At(Anchor.TopLeft, m.Words, m.Above - 112).Size(words, 150)
            .Text("", Tokens.BodyText, Tokens.Soft, align: Anchor.TopLeft).Fitted(lines: true);
        var done = card.Child("Done").Size(Tick, Tick).At(Anchor.BottomLeft, m.Picture - Tick - 26, 26).Shape(Tokens.Teal, Tick / 2);
        done.Child("Icon").Icon("ResArt/Image/Icons/check", 46, Color.White);

        var disc = card.Child("Lock").Size(Disc, Disc).At(Anchor.Left, m.Picture / 2 - Disc / 2).Shape(Dark, Disc / 2);
        (disc.Transform.Pivot, disc.Transform.AnchoredPosition) = (new Vector2(0.5f), new Vector2(m.Picture / 2, 0));
        var closed = disc.Child("Image").Icon("ResArt/Image/Icons/lock", 56, Color.White);
        var body = disc.Child("Body").Stretch().Hide();
        body.Child("Closed").Icon("ResArt/Image/Icons/lock", 56, Color.White);
        body.Child("Open").Icon("ResArt/Image/Icons/lockOpen", 56, Color.White).Hide();
        card.Child("Sparks").Size(10, 10).At(Anchor.Left, m.Picture / 2).With(out Particles sparks, static p => (p.Order, p.Style) = (SparksOrder, new ParticleStyle
        {
            Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark), Bursts = [(0, 22)], Life = (0.5f, 1.1f), Speed = (160, 480), Size = (16, 44),
            Spin = (-90, 90), Gravity = 200, ColorOverLife = [Color.White, Tokens.Gold, Tokens.Gold.WithAlpha(0)],
        }));

        button.MainButton("", buttonWidth, height: buttonHeight);
        var says = button.Part<Label>("Face/Text");
        says.FontSize = 44;
        says.Owner.Stretch(new Edges(24, 0, 24, 0));
        var replay = card.Child("Replay").Size(260, 80).At(Anchor.BottomLeft, m.Words, 26).Fill(Tokens.Teal, 40).With<PressLook>();
        replay.Child("Ground").Stretch(Edges.All(5)).Shape(m.Ground, 35);
        replay.Child("Text").Stretch(new Edges(24, 0, 24, 0)).Text(QelLanguage.GetTextWithId(5002503, "Visit"), 42, Tokens.Teal, 900).Fitted();

        var bar = card.Child("ProgressBar").Size(words, 28).At(Anchor.TopLeft, m.Words, -244).Shape(Tokens.Line, 14).Hide();
        var fill = bar.Child("Fill").Size(0, 28).At(Anchor.Left).Shape(Tokens.Gold, 14);
        bar.With<SizeDeltaProgress>(p => p.Set(fill.Transform, 28, words));
        var hand = button.Child("GuideHandPoint").Size(10, 10).At(Anchor.Center, 40, -10);

        root.With<LoadScript>().With<StateAnimator>(static a =>
        {
            a.State("Idle", null);
            a.State(SceneListItem.Unlock, Unlocks());
            a.Go(SceneListItem.Unlock, "Idle", When.Ended);
        });
        (item.descriptionText, item.lockText, item.chapterText) = (description.Part<Label>(), locked.Part<Label>(), chapter.Part<Label>());
        (item.progress, item.progressBar, item.animator) = (root.Part<LoadScript>(), bar.Part<SizeDeltaProgress>(), root.Part<StateAnimator>());
        (item.cacheImage, item.displayImage, item.mask) = (picture.Part<CacheImage>(), picture.Part<RawImage>("display"), mask);
        (item.doneImageGo, item.helpBtn, item.enterBtn, item.viewBtn) = (done, button, card, replay);
        (item.lockImage, item.lockBodyGO, item.lockRectTransform, item.unlockParticle) = (closed.Part<Image>(), body, disc.Transform, sparks);
        (item.card, item.guideHandPoint, item.grayMaterial) = (card.Transform, hand.Transform, new Material("Grey"));
    }

    /// <summary>The lock shakes and springs open, and colour comes into the picture.</summary>
    private static Clip Unlocks()
    {
        const float opens = 0.95f, goes = 1.3f;
        static Curve Step(float from, float to) => new(new CurveKey(0, from), new CurveKey(opens - 0.01f, from), new CurveKey(opens, to));
        return new Clip { Length = 2.5f }
            .At(0, "AnimationStart")
            .Add(Lock, ClipProperty.Rotation, new Curve(new(0.35f, 0), new(0.43f, 12), new(0.53f, -12), new(0.63f, 10), new(0.73f, -8), new(0.85f, 0)))
            .Add(Closed, ClipProperty.Active, Step(1, 0)).Add(Open, ClipProperty.Active, Step(0, 1))
            .Add(Lock, ClipProperty.ScaleX, new Curve(new(0, 1), new(opens, 1), new(opens + 0.1f, 1.3f), new(goes, 1.15f), new(goes + 0.2f, 0)))
            .Add(Lock, ClipProperty.ScaleY, new Curve(new(0, 1), new(opens, 1), new(opens + 0.1f, 1.3f), new(goes, 1.15f), new(goes + 0.2f, 0)))
            .At(opens, "OnPlayUnLockAudio").At(goes, "OnAnimationEventStart").At(2.4f, "OnAnimationEventEnd").At(2.5f, "AnimationEnd");
    }

    /// <param name="PictureShare">Of the width.</param>
    private sealed record Measures(float Width, float Height, float Gap, float PictureShare, float Title, float Text, Color Ground)
    {
        public float Picture => Width * PictureShare;

        /// <summary>Low cells hold their words higher.</summary>
        public float Above => (350 - Height) * 0.4f;

        /// <summary>Where they begin.</summary>
        public float Words => Picture + 48;

        public float Corner => Ground == Tokens.Card ? Tokens.CardCorner : SceneListTemplates.Corner;
    }
}
