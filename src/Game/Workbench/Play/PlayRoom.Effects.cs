/*
 * Demonstrates covers behind pop-ups, screen profiles, gradients, particle effects and the star
 * animation, one method for each. Each fills the stage it gets and wires its own buttons. What
 * lives beyond a single click is undone through WhenGone: the particle effects are destroyed with
 * the stage, and the star flag is put back with the star.
 */
using QuietPieces.Base.Spare;

namespace QuietPieces.Game.Workbench;

// Small things of light and colour.
public sealed partial class PlayRoom
{
    /// <summary>
    /// Key under which SparksTemplate is registered and Effects loads it.
    /// </summary>
    private const string Sparks = "Workbench/Play/Sparks";

    private static void Covers(SceneObject stage)
    {
        var dark = stage.Child("Cover").Stretch().Fill(Color.Black.WithAlpha(0)).With<Image>(static i => i.Bleeds = true);
        dark.Active = false;
        stage.With<PopupFullScreenCover>(c => c.spriteRenderer = dark.Part<Image>());
        // Makes a hidden card that shares the stage's one cover with the other card. The optional
        // action adds a second button, and Close then moves from the middle to the left to make
        // room.
        PlainPopup Popup(string name, float y, Action? more)
        {
            var card = stage.Child(name).Size(700, 300).At(Anchor.Center, 0, y).CardLook();
            card.Active = false;
            card.With(out PlainPopup popup, p => p.PopupFullScreenCover = stage.Part<PopupFullScreenCover>());
            card.Button("Close", 280, 100, () => popup.Hide(null), Tokens.Soft).At(Anchor.Center, more is null ? 0 : -160);
            if (more is not null) card.Button("One more", 280, 100, more).At(Anchor.Center, 160);
            return popup;
        }

        Line(stage, "The cover stays until the last pop-up has gone", 30);
        // Made before the first, because the first card's button opens it.
        var second = Popup("Second", -200, null);
        var first = Popup("First", 200, () => Open(second));
        // Index 0 puts the button behind the cover and the cards.
        stage.Button("Pop-up", 420, 120, () => Open(first)).At(Anchor.Top, 0, -120).SiblingIndex = 0;

        static void Open(PlainPopup popup)
        {
            // A card that is already open isn't shown again, so repeated clicks on "One more" ask
            // for the cover once for each card and not once for each click.
            if (!popup.Owner.Active) popup.Show(null, null);
        }
    }

    /// <summary>One template on the four kinds of screens.</summary>
    private static void Profiles(SceneObject stage)
    {
        const float scale = 0.27f;
        Line(stage, $"This screen: {QelMultiScreen.ReadRectProfileValue()}", 30);
        (Device Device, Vector2 Size, float Top)[] screens =
        [
            (Device.Mobile, new(1080, 1920), 60), (Device.Pad, new(1536, 2048), 60), (Device.PhoneNotch, new(1080, 2340), 180), (Device.LongScreen, new(1080, 2340), 60),
        ];
        // One layout for each screen, in the same order: a bar 0.7 of the width, so 756 on a width
        // of 1080, hung from the top edge. The notch screen pushes it down by 180 instead of 60.
        RectSaveData[] layouts = [.. screens.Select(static s => new RectSaveData(new(0, -s.Top), new(s.Size.X * 0.7f, 180), new(0.5f, 1), new(0.5f, 1), new(0.5f, 1), default))];
        foreach (var (i, (device, size, _)) in screens.Index())
        {
            // Frames are laid out at full size and then scaled. At 0.27 the tallest, 2340, takes
            // about 632 and fits the row step of 640; the widest, 1536, takes about 415 and fits
            // the column step of 480.
            var frame = stage.Child(device.ToString()).Size(size.X, size.Y).At(Anchor.Top, (i % 2 - 0.5f) * 480, -130 - i / 2 * 640).Fill(Tokens.Card, 90).Shadow();
            frame.Transform.LocalScale = new Vector2(scale);
            frame.Child("Text").Stretch().Text(device.ToString(), 130, Tokens.Soft);
            var bar = frame.Child("Bar").Shape(Tokens.Teal, 90).With<QelMultiScreen>(m => m.m_Datas = layouts).Part<QelMultiScreen>();
            // The device is passed in, so each frame shows its own profile and not that of the
            // screen in use.
            bar.OverrideRect(bar.ReadData(device));
        }
    }

    private static void Gradients(SceneObject stage)
    {
        // Colour and alpha have separate keys. The alpha stays 1 up to 0.7 and ends at 0, so the
        // clear end shows which way a direction runs.
        var colors = new Gradient([(0, Tokens.Teal), (0.5f, Tokens.Gold), (1, Tokens.Coral)], [(0, 1), (0.7f, 1), (1, 0)]);
        foreach (var (i, direct) in Enum.GetValues<GradientImage.Direct>().Index())
        {
            // Each direction takes 520: for the second, the caption is at 550 and the image from
            // 620 to 1020.
            Line(stage, direct.ToString(), 30 + i * 520);
            Below(stage.Child(direct.ToString()).Wide(Tokens.PageMargin, 400), 100 + i * 520).With<GradientImage>(g => (g.gradient, g.direct) = (colors, direct));
        }
    }

    private static void Effects(SceneObject stage)
    {
        Color[] pens = [Tokens.Teal, Tokens.Coral, Tokens.Gold, Color.Parse("#6A4C93")];
        int pen = 0;
        var template = StaticResourceLoader.Load<SceneObject>(Sparks)!;
        (string Name, ParticleController Effect)[] effects =
        [
            ("Circles", new ParticleBoomCirclesEffect { particlePrefab = template, layerInfos = [new("Layer", 60, new(0, 1), new(40, 2))] }),
            ("Singles", new ParticleDynamicColorEmit { particlePrefab = template, colorInfos = [(0, 1), (30, 1), (-30, 1)] }),
            ("Following", new ParticleDynamicColorPlay { particlePrefab = template, layerInfos = [new("Layer", 0, 40)] }),
            ("Burst", new ParticleDynamicColorBoom { particlePrefab = template, layerInfos = [new("Layer", 0, 40)] }),
        ];
        stage.WhenGone(() => effects.ForEach(static e => e.Effect.Destroy()));
        Line(stage, "Each click takes the next colour", 30);
        foreach (var (i, (name, effect)) in effects.Index())
        {
            // Init comes before the button exists, so an effect can't be played before it has its
            // stage.
            effect.Init(stage);
            SceneObject? button = null;
            // The button is captured as a variable because its own click needs its position, which
            // is read at that moment. All four buttons share the pen counter, so the fifth click,
            // on whichever button, starts again with the first colour.
            button = stage.Button(name, 440, 120, () => effect.Play(new(pens[pen++ % pens.Length], button!.Transform.Position + new Vector2(0, -1), new(0, 300), 12)))
                .At(Anchor.Top, (i % 2 - 0.5f) * 480, -130 - i / 2 * 500);
        }
    }

    [Asset(Sparks)]
    private static SceneObject SparksTemplate()
    {
        var one = new ParticleStyle
        {
            Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark), Life = (0.5f, 1.2f), Speed = (120, 520), Size = (30, 70), Gravity = 500,
            StartColor = (Color.White, Color.White.WithAlpha(0.5f)),
        };
        // A copy of the first style with its own duration, rate and fade; life, speed, size and
        // gravity carry over, so a change above affects both.
        var many = one with { Duration = 0.4f, Rate = 80, ColorOverLife = [Color.White, Color.White, Color.White.WithAlpha(0)] };
        var root = new SceneObject("Sparks").With(out Particles whole, p => (p.Layer, p.Style) = ("Popup", one));
        root.Child("Layer").With(out Particles layer, p => (p.Layer, p.Style) = ("Popup", many));
        return root.With<ParticleSystemScaleMonoUtil>(s => s.particleSystem = [whole, layer]);
    }

    private static void Stars(SceneObject stage)
    {
        var goal = stage.Child("Entrance").Size(160, 160).At(Anchor.TopRight, -Tokens.PageMargin, -60).CardLook(80);
        stage.Button("A star", 420, 120, () =>
        {
            // The effect says that all earned stars have been shown.
            bool added = StarDataControl.GetAddStar();
            // The flag was read before the animation could change it and returns to that value
            // when the star goes, so a try here doesn't alter the player's state.
            var star = Add(HomeStarAnimation.Template, stage).WhenGone(() => StarDataControl.SetAddStar(added));
            star.Transform.AnchoredPosition = new Vector2(0, -300);
            // On arrival the goal swells to 1.15 and then returns to 1. The target position is
            // taken at the click.
            star.Part<HomeStarAnimation>().PlayAnimation(goal.Transform.Position, () => goal.Transform.ScaleTo(1.15f, 0.1f).OnComplete(() => goal.Transform.ScaleTo(1, 0.2f)));
        }).At(Anchor.Top, 0, -60);
    }

    private sealed class PlainPopup : PopupBase;
}
