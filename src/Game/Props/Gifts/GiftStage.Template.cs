namespace QuietPieces.Game.Props;

/// <summary>The dark stage on which every gift is shown. Each kind puts its own thing into the box.</summary>
internal static class GiftStage
{
    private const float ButtonWidth = 600, Reward = -1010, Light = 1500;
    private static readonly Color Night = Color.Parse("#14100C");

    /// <summary>The root with its view; the thing in the box is a child of "Prop", which stands in the middle of the light.</summary>
    public static SceneObject Build<TView>(string name, float rewardSize, out SceneObject reward, bool forACard = true) where TView : GiftAlterView, new()
    {
        var root = new SceneObject(name).Stretch().With<Canvas>(static c => c.Bleeds = true).With<Raycaster>();
        root.Child("Night").Stretch().With(out Image night, static i => (i.Color, i.Bleeds) = (Night, true));
        var texts = root.Child("Texts").Size(Screen.Width, 260).At(Anchor.Top, 0, -400 + rewardSize / 4).With(out CanvasGroup textGroup);
        texts.Child("Title").Size(Screen.Width - 140, 130).At(Anchor.Top).Text("", 100, Color.White, 900).Fitted().With(out Label title);
        texts.Child("Des").Size(Screen.Width - 140, 110).At(Anchor.Top, 0, -140).Text("", Tokens.RowText, Color.White.WithAlpha(0.75f), 800)
            .Fitted(lines: true)
            .With(out Label line);
        var rays = Picture(InMiddle(root.Child("Rays").Size(Light, Light), Reward), "rays");
        var (box, lid) = Box(root, out var boxGroup);
        var holder = root.Child("PropGroup").Size(rewardSize, rewardSize).At(Anchor.Top, 0, Reward + rewardSize / 2)
            .With(out CanvasGroup propGroup);
        reward = holder.Child("Prop").Size(rewardSize, rewardSize);
        var (prop, y) = (reward.Transform, Reward - rewardSize / 2 - 190);
        var claim = InMiddle(root.Child("Claim").Size(ButtonWidth, Tokens.MainButtonHeight), y).With(out CanvasGroup claimGroup);
        var (words, shine, sparks) = Button(claim, forACard);
        var cancel = root.Child("Cancel").Size(500, 110).At(Anchor.Top, 0, y - 110).With<Empty4Raycast>();
        cancel.Child("Text").Stretch().Text("", Tokens.RowText, Color.White, 800).Fitted().With(out Label no);
        return root.With<TView>(v =>
        {
            (v.claim, v.cancel, v.claimGroup, v.rootImage) = (claim, cancel, claimGroup, night);
            (v.titleText, v.desText, v.confirmText, v.cancelText) = (title, line, words, no);
            (v.textGroup, v.propGroup, v.propTrans, v.propBg) = (textGroup, propGroup, prop, rays);
            (v.boxTop, v.boxBottom, v.boxGroup) = (lid, box, boxGroup);
            (v.particle, v.highLight) = (sparks, shine);
        });
    }

    /// <summary>Reads the pictures and builds these templates ahead, one a frame: so that none works long when a gift opens.</summary>
    public static Routine Warm(params string[] templates)
    {
        IEnumerator<Wait?> Steps()
        {
            foreach (string picture in new[] { "Gift/rays", "Gift/boxTop", "Gift/boxBottom", "Emoji/light-bulb" })
            {
                StaticResourceLoader.Load<Sprite>("ResArt/Image/" + picture);
                yield return null;
            }

            foreach (string template in templates)
            {
                StaticResourceLoader.Load<SceneObject>(template);
                yield return null;
            }
        }

        return Routines.Start(Steps());
    }

    /// <summary>It grows and turns about its middle, which lies this far from the top.</summary>
    internal static SceneObject InMiddle(SceneObject o, float y)
    {
        o.At(Anchor.Top).Transform.Pivot = new Vector2(0.5f);
        o.Transform.AnchoredPosition = new Vector2(0, y);
        return o;
    }

    internal static Image Picture(SceneObject o, string name)
    {
        o.With(out Image image, i => (i.Sprite, i.RaycastTarget) = (StaticResourceLoader.Load<Sprite>("ResArt/Image/Gift/" + name), false));
        return image;
    }

    /// <summary>The lid is a part of the box.</summary>
    private static (Image Box, Image Lid) Box(SceneObject root, out CanvasGroup group)
    {
        var holder = root.Child("Box").Size(10, 10).At(Anchor.Top, 0, Reward).With(out group);
        var box = Picture(holder.Child("Bottom").Size(360, 260).At(Anchor.Center, 0, -80), "boxBottom");
        var lid = Picture(box.Owner.Child("Top").Size(420, 246).At(Anchor.Center, 0, 162), "boxTop");
        return (box, lid);
    }

    private static (Label Words, RectTransform Shine, Particles Sparks) Button(SceneObject claim, bool forACard)
    {
        var button = claim.Child("Button").MainButton("", ButtonWidth);
        var face = button.Find("Face")!;
        if (forACard) face.Child("Icon").Icon("ResArt/Image/Icons/image", 56, Color.White).At(Anchor.Left, 130);
        face.Find("Text")!.Stretch(new Edges(forACard ? 90 : 0, 0, 0, 0)).With(out Label words);
        var window = face.Child("Window").Stretch()
            .With<RectMask>(static m => m.Radius = (Tokens.MainButtonHeight - Tokens.MainButtonEdge) / 2);
        var shine = window.Child("Shine").Size(70, 260).At(Anchor.Center, -460).Shape(Color.White.WithAlpha(0.35f));
        shine.Transform.LocalRotation = -20;
        claim.Child("Sparks").Size(10, 10).With(out Particles sparks, static p => p.Style = Sparks(14, 260, 620));
        return (words, shine.Transform, sparks);
    }

    internal static ParticleStyle Sparks(int count, float slow, float fast) => new()
    {
        Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark),
        Duration = 0.4f,
        Bursts = [(0, count)],
        Life = (0.5f, 1.1f),
        Speed = (slow, fast),
        Size = (14, 40),
        Spread = 360,
        Gravity = 200,
        ColorOverLife = [Color.Parse("#FFE29A"), Color.Parse("#FFE29A00")],
    };
}
