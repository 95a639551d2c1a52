/*
 * Builds in code the object trees of the repair, light, broom and trail effects, with the small
 * components that run some of them. A builder makes the children first and then hands them to the
 * component that drives them, so a callback with Get finds what it asks for. Clips address
 * children by name, so the names given to Child and the paths given to Add must agree. Objects
 * with PlaysAtOnce start when they are enabled, the building cloud waits for a trigger, and
 * BubbleTrail drops sparks frame by frame.
 */
namespace QuietPieces.Story;

/// <summary>Light, dust and tools: all that is drawn around a repair.</summary>
internal static class RepairTemplates
{
    private const string Folder = "MainStory/Prefab/ScenePage/RepairAnim/";
    private const string Tools = "ResArt/Image/Emoji/";
    /// <summary>
    /// The sheets of the effects are reckoned from this one: 15 for light_up, 20 for RepairAnim and
    /// the broom, 22 for the trail. A change shifts them together.
    /// </summary>
    private const int Sheet = 20;
    private static readonly Color Warm = Color.Parse("#FFE7A6");

    private static Sprite Spark => StaticResourceLoader.Load<Sprite>(Look.Spark)!;

    /// <summary>A burst of light where a thing jumps into being.</summary>
    public static SceneObject Replacement(SceneObject parent) => parent.Child("ItemReplacement").Size(10, 10)
        .With<Particles>(static p => (p.Order, p.Style) = (Sheet - 4, Burst(30, (180, 620)))).Hide();

    [Asset(Folder + "RepairAnim")]
    private static SceneObject RepairAnim()
    {
        var root = new SceneObject("RepairAnim").Stretch().OwnSheet(Sheet, touchable: false)
            .With<CanvasGroup>(static g => (g.Alpha, g.TakesTouches) = (0, false));
        var item = root.Child("Item").Size(400, 400).With<RawImage>(static i => i.RaycastTarget = false);
        var back = root.Child("BackLight").Picture("rays", 1500, 1500, Warm);
        var center = root.Child("CenterLight").Picture("glow", 1000, 1000, Color.White);
        var ring = root.Child("Ring").Picture("ring", 560, 560, Warm);
        var appears = root.Child("Appears").Size(10, 10).With<Particles>(static p => (p.Order, p.Style) = (1, Burst(26, (300, 900))));
        var arrives = root.Child("Arrives").Size(10, 10).With<Particles>(static p => (p.Order, p.Style) = (1, Burst(22, (160, 520))));
        var build = Building(root);
        root.With<RepairAnim>(r =>
        {
            (r.repairObjectRect, r.repairObjectImg, r.canvasGroup) = (item.Transform, item.Get<RawImage>()!, root.Get<CanvasGroup>()!);
            (r.backLightRect, r.backLightImage) = (back.Transform, back.Get<Image>()!);
            (r.centerLightRect, r.centerLightImage) = (center.Transform, center.Get<Image>()!);
            (r.ring, r.ringImage) = (ring.Transform, ring.Get<Image>()!);
            (r.appearParticleSystem, r.endParticleSystem, r.buildShowAni) = (appears.Get<Particles>()!, arrives.Get<Particles>()!, build);
        });
        root.Active = false;
        return root;
    }

    /// <summary>
    /// The animator sits on BuildAni, not on the holder, so the paths in Builds start there: Puff0
    /// to Puff7 and hammer are its direct children.
    /// </summary>
    private static BuildShowAni Building(SceneObject root)
    {
        (float X, float Y, float Size)[] puffs = [(0, 20, 420), (-170, -60, 330), (180, -70, 340), (-110, 130, 300), (130, 120, 300),
            (0, -150, 320), (-260, 50, 240), (265, 60, 230)];
        var holder = root.Child("BuildShow").Size(10, 10);
        var cloud = holder.Child("BuildAni").Size(10, 10);
        for (int i = 0; i < puffs.Length; i++)
        {
            var puff = cloud.Child($"Puff{i}").Picture("puff", puffs[i].Size, puffs[i].Size, Color.White.WithAlpha(0))
                .At(Anchor.Center, puffs[i].X, puffs[i].Y);
            puff.Transform.LocalRotation = i * 67;
        }

        // With the pivot near the lower right corner, the rotation in Builds swings the hammer
        // about that end instead of spinning it about its middle.
        Tool(cloud, "hammer", 300).At(Anchor.Center, 230, 60).Transform.Pivot = new Vector2(0.85f, 0.1f);
        var smoke = cloud.Child("Smoke").Size(10, 10).With<Particles>(static p => (p.Order, p.Style) = (2, new ParticleStyle
        {
            Sprite = BubbleTemplates.Sprite("puff"), Duration = 0.7f, Rate = 16, Life = (0.5f, 0.9f), Speed = (120, 340),
            Size = (70, 170), Spin = (-40, 40), Gravity = -60,
            ColorOverLife = [Color.White.WithAlpha(0), Color.White.WithAlpha(0.8f), Color.White.WithAlpha(0)],
        }));
        var finish = cloud.Child("Finish").Size(10, 10).With<Particles>(static p => (p.Order, p.Style) = (3, Burst(30, (240, 700)))).Hide();
        // The trigger and the state bear the same name. The clip's end leads back to Idle, from
        // where the next trigger can start it again.
        cloud.With<StateAnimator>(static a =>
        {
            a.State("Idle", null);
            a.State(BuildShowAni.BuildShow, Builds());
            a.Go("Idle", BuildShowAni.BuildShow, When.Trigger(BuildShowAni.BuildShow));
            a.Go(BuildShowAni.BuildShow, "Idle", When.Ended);
        });
        holder.With<BuildShowAni>(b =>
        {
            (b.rect_BuildAni, b.buildShow, b.aniOffset) = (cloud.Transform, cloud.Get<StateAnimator>()!, Vector2.Zero);
            (b.par_BuildSmoke, b.par_BuildFinish) = (smoke.Get<Particles>()!, finish.Get<Particles>()!);
            b.blows = StaticResourceLoader.Load<AudioClip>("MainStory/Audio/story_hammer");
        });
        return holder.Get<BuildShowAni>()!;
    }

    private static Clip Builds()
    {
        // Must match the number of puffs in Building: a ninth one there would have no curves here
        // and keep its alpha of 0.
        const int puffs = 8;
        // Ani_BuildShowAniEnd is called at 0.95, while the puffs stay opaque until 1.25, so a
        // change made then happens behind the cloud. Ani_BuildShowAniOver follows at 1.7, when
        // they have faded out.
        const float covers = 0.95f, clears = 1.25f, gone = 1.7f;
        var clip = new Clip();
        for (int i = 0; i < puffs; i++)
        {
            // Puffs start 0.03 apart. The last begins at 0.21, is opaque at 0.35 and swells to
            // 1.05 at 0.45. With more puffs or a wider gap, at + 0.24 must still stay below
            // covers, or the keys fall out of order.
            float at = 0.03f * i;
            string puff = $"Puff{i}";
            clip.Add(puff, ClipProperty.Alpha, new Curve(new(at, 0), new(at + 0.14f, 1), new(clears, 1), new(gone, 0)));
            foreach (var side in (ReadOnlySpan<ClipProperty>)[ClipProperty.ScaleX, ClipProperty.ScaleY])
            {
                clip.Add(puff, side, new Curve(new(at, 0.3f), new(at + 0.24f, 1.05f), new(covers, 1), new(clears, 1.08f),
                    new(gone, 1.35f)));
            }
        }

        // Three blows, each faster down than up.
        return clip.Add("hammer", ClipProperty.Alpha, new Curve(new(0.05f, 0), new(0.15f, 1), new(0.9f, 1), new(1, 0)))
            .Add("hammer", ClipProperty.Rotation, new Curve(new(0.1f, -38), new(0.22f, 26), new(0.38f, -38), new(0.5f, 26),
                new(0.66f, -38), new(0.78f, 26), new(0.95f, 0)))
            .At(covers, nameof(BuildShowAni.Ani_BuildShowAniEnd)).At(gone, nameof(BuildShowAni.Ani_BuildShowAniOver));
    }

    /// <summary>A warm light that swells until it shows the thing whole, and then sinks into it.</summary>
    [Asset(Folder + "light_up")]
    private static SceneObject LightUp()
    {
        // The sparks start by themselves when they are enabled, but the light waits until its
        // player is asked for dongzuo1.
        var root = new SceneObject("light_up").Size(10, 10).OwnSheet(Sheet - 5, touchable: false);
        root.Child("Halo").Picture("glow", 1300, 1300, Color.Parse("#FFD27A").WithAlpha(0));
        root.Child("Core").Picture("glow", 460, 460, Color.White.WithAlpha(0));
        root.Child("Sparks").Size(10, 10).With<Particles>(static p => (p.Order, p.Style) = (Sheet - 4, new ParticleStyle
        {
            Sprite = StaticResourceLoader.Load<Sprite>("ResArt/Image/Effect/dot"), Duration = 2.6f, Rate = 16, Life = (0.8f, 1.8f),
            Speed = (60, 260), Size = (8, 26), Gravity = -120,
            ColorOverLife = [Warm.WithAlpha(0), Warm, Tokens.Gold.WithAlpha(0)],
        })).With<PlaysAtOnce>();
        // Grows both axes with the same keys. Add changes the clip itself and returns it, so the
        // nested calls below can drop their result.
        static Clip Grow(Clip clip, string path, params CurveKey[] keys) =>
            clip.Add(path, ClipProperty.ScaleX, new Curve(keys)).Add(path, ClipProperty.ScaleY, new Curve(keys));
        // The core flares up to 1 at 0.25, dips to 0.5 and recovers by 0.6, like a lamp that
        // catches. It is gone at 3.6, the halo at 4.2.
        var clip = new Clip().Add("Halo", ClipProperty.Alpha, new Curve(new(0, 0), new(0.5f, 0.35f), new(2.6f, 0.9f), new(3, 0.9f),
            new(4.2f, 0)))
            .Add("Core", ClipProperty.Alpha, new Curve(new(0, 0), new(0.25f, 1), new(0.45f, 0.5f), new(0.6f, 0.95f), new(2.9f, 1),
                new(3.6f, 0)));
        Grow(Grow(clip, "Halo", new(0, 0.2f), new(2.8f, 1), new(4.2f, 1.15f)), "Core", new(0, 0.2f), new(0.3f, 0.7f), new(2.8f, 1.2f),
            new(3.6f, 0.8f));
        return root.With<ClipPlayer>(c => c.Add(clip, "dongzuo1")).Hide();
    }

    /// <summary>A broom that goes over the whole place from side to side, with its dust, however much of it the window shows.</summary>
    [Asset("MainStory/Prefab/SceneFinish/Broom/BroomAnimation")]
    private static SceneObject Broom()
    {
        var root = new SceneObject("BroomAnimation").Stretch().OwnSheet(Sheet, touchable: false);
        var broom = root.Child("Broom").Size(10, 10).With<CanvasGroup>();
        broom.Child("Dust").Size(10, 10).At(Anchor.Center, -130, -190).With<Particles>(static p =>
            (p.Order, p.Style) = (1, new ParticleStyle
        {
            Sprite = BubbleTemplates.Sprite("puff"), Duration = 4.1f, Rate = 22, Life = (0.5f, 1.1f), Speed = (80, 380),
            Size = (70, 210), Spin = (-50, 50), Direction = 100, Spread = 150, Gravity = 40,
            ColorOverLife = [Color.White.WithAlpha(0), Color.White.WithAlpha(0.75f), Color.White.WithAlpha(0)],
        })).With<PlaysAtOnce>();
        // Tool makes its image transparent, since the hammer's clip fades that in. The broom fades
        // through its CanvasGroup instead, so its image has to be opaque.
        Tool(broom, "broom", 460).At(Anchor.Center).Get<Image>()!.Color = Color.White;
        root.Child("Shine").Size(10, 10).At(Anchor.Center).With<Particles>(static p => (p.Order, p.Style) = (2, new ParticleStyle
        {
            Sprite = Spark, Duration = 5.6f, Bursts = [(4.3f, 40), (4.7f, 24), (5.1f, 14)], Life = (0.8f, 1.5f), Speed = (300, 1500),
            Size = (24, 74), Spin = (-60, 60),
            ColorOverLife = [Color.White.WithAlpha(0), Color.White, Tokens.Gold.WithAlpha(0)],
        })).With<PlaysAtOnce>();
        // Down the picture in five strokes, as shares of its width. It comes and goes within it: a wide window shows what lies beside.
        var across = new Curve(new(0, 0.15f), new(0.9f, 0.83f), new(1.7f, 0.17f), new(2.5f, 0.84f), new(3.3f, 0.2f), new(4.3f, 0.86f));
        // Both anchors follow one curve, so they stay a single point: in a root 2000 wide, 0.15 is
        // 300 from the left. The tilt turns over around the end of each stroke, from 24 to -18
        // between 0.75 and 0.95 for the turn at 0.9, so the broom leans one way going right and
        // the other going left.
        var sweep = new Clip().Add("Broom", ClipProperty.AnchorMinX, across).Add("Broom", ClipProperty.AnchorMaxX, across)
            .Add("Broom", ClipProperty.Y, new Curve(new(0, 420), new(0.9f, 260), new(1.7f, -20), new(2.5f, -260), new(3.3f, -520),
                new(4.3f, -640)))
            .Add("Broom", ClipProperty.GroupAlpha, new Curve(new(0, 0), new(0.2f, 1), new(3.95f, 1), new(4.25f, 0)))
            .Add("Broom", ClipProperty.Rotation, new Curve(new(0, 24), new(0.75f, 24), new(0.95f, -18), new(1.55f, -18), new(1.75f, 24),
                new(2.35f, 24), new(2.55f, -18), new(3.15f, -18), new(3.4f, 24), new(4.3f, 24)));
        // Stored under the name that PlaysAtOnce asks for, and added before it, so the clip is
        // there when OnEnable runs.
        return root.With<ClipPlayer>(c => c.Add(sweep, PlaysAtOnce.Clip)).With<PlaysAtOnce>();
    }

    [Asset(Folder + "BubbleTrail")]
    private static SceneObject Trail()
    {
        var root = new SceneObject("BubbleTrail").Size(10, 10).OwnSheet(Sheet + 2, touchable: false);
        root.Child("Glow").Picture("glow", 190, 190, Tokens.Gold);
        root.Child("Head").Icon(Look.Spark, 96, Color.White);
        var sparks = root.Child("Sparks").Size(10, 10).With<Particles>(static p => (p.Order, p.Style) = (Sheet + 1, new ParticleStyle
        {
            Sprite = Spark, Life = (0.3f, 0.8f), Speed = (10, 90), Size = (14, 46), Spin = (-90, 90),
            ColorOverLife = [Color.White, Tokens.Gold, Tokens.Gold.WithAlpha(0)],
        }));
        return root.With<BubbleTrail>(t => t.sparks = sparks.Get<Particles>()!);
    }

    /// <summary>
    /// The name serves as the sprite's file name, the child's name and the path in the clips, so
    /// renaming a tool touches all three.
    /// </summary>
    private static SceneObject Tool(SceneObject parent, string name, float size) =>
        parent.Child(name).Size(size, size).With<Image>(i => (i.Sprite, i.Color,
            i.RaycastTarget) = (StaticResourceLoader.Load<Sprite>(Tools + name), Color.White.WithAlpha(0), false));

    private static ParticleStyle Burst(int count, (float, float) speed) => new()
    {
        Sprite = Spark, Bursts = [(0, count)], Life = (0.5f, 1.1f), Speed = speed, Size = (18, 60), Spin = (-120, 120), Gravity = 200,
        ColorOverLife = [Color.White, Tokens.Gold, Tokens.Gold.WithAlpha(0)],
    };
}

/// <summary>Starts the effect or the clip of its object as soon as that is there.</summary>
internal sealed class PlaysAtOnce : Component
{
    public const string Clip = "Plays";

    /// <summary>
    /// Runs again at each enabling. Either component may be missing; a ClipPlayer has to hold a
    /// clip under the name Clip.
    /// </summary>
    protected override void OnEnable()
    {
        Owner.Get<Particles>()?.Play();
        Owner.Get<ClipPlayer>()?.Play(Clip);
    }
}

/// <summary>Leaves sparks behind on its way.</summary>
internal sealed class BubbleTrail : Component
{
    /// <summary>
    /// Seconds between two sparks, about 83 a second.
    /// </summary>
    private const float Gap = 0.012f;
    [Setting] public Particles sparks = null!;
    private Vector2? _home;
    private float _owed;

    protected override void OnLateFrame()
    {
        // The sparks stay where they fell, so their own object does.
        var head = Transform.Position;
        _home ??= head;
        // The sparks' object is a child of the moving head and would be carried along, so each
        // frame puts it back. WorldToLocal is read after that, since it depends on where the
        // object stands.
        sparks.Transform.Position = _home.Value;
        var at = Vector2.Transform(head, sparks.Transform.WorldToLocal);
        // Time left over is carried on, so the rate doesn't hang on the frame rate: a frame of
        // 0.05 gives 4 sparks and leaves 0.002 for the next. Sparks of one frame start at the same
        // point.
        for (_owed += Clock.Delta; _owed >= Gap; _owed -= Gap) sparks.Emit(1, at);
    }
}
