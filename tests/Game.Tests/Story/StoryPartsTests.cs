namespace QuietPieces.Game.Tests;

public class StoryPartsTests
{
    [Theory]
    [InlineData("b-12-tex", "b12", 12, 0, "before")]
    [InlineData("p-3-spine", "p3", 3, 3, "role spine")]
    [InlineData("p-3-spine-l-7", "p3", 3, 7, "role spine low")]
    [InlineData("a-5-spine-r", "a5", 5, 0, "after spine replaces")]
    [InlineData("b-999-particle", "b999", 999, 0, "before particle unmapped")]
    public void ANameTellsWhatAnObjectIs(string name, string simple, int item, int bound, string what)
    {
        using var game = new HeadlessHost(new());
        var view = new ItemViewMeta(name, new SceneObject(name));
        string[] all =
        [
            view.IsBefore ? "before" : "", view.IsAfter ? "after" : "", view.IsRole ? "role" : "", view.IsSpine ? "spine" : "",
            view.IsParticle ? "particle" : "", view.IsReplaceItem ? "replaces" : "", view.IsBottomItem ? "low" : "", view.UnMappingEffects ? "unmapped" : "",
        ];
        Assert.Equal((simple, item, bound, what), (view.SimpleId, view.ItemId, view.OrderBindId, string.Join(' ', all.Where(static w => w.Length > 0))));
    }

    [Theory]
    [InlineData("b-1", true)]
    [InlineData("b-one-tex", true)]
    [InlineData("x-1-tex", false)]
    [InlineData("background", false)]
    public void OtherNamesAreNoneOrAreRefused(string name, bool looksLikeOne)
    {
        using var game = new HeadlessHost(new());
        Assert.Equal(looksLikeOne, ItemViewMeta.IsValidIdName(name));
        if (looksLikeOne) Assert.Throws<FormatException>(() => new ItemViewMeta(name, new SceneObject(name)));
    }

    /// <summary>Places in canvas units, from the counter to a bubble.</summary>
    [Theory]
    [InlineData(1400, 1940, 700, 900, 1.17f)]
    [InlineData(1400, 1940, 1200, 1600, 0.39f)]
    [InlineData(1400, 1940, 200, 1940, 1.15f)]
    [InlineData(1400, 1940, 1400, 300, 1.2f)]
    [InlineData(1400, 1940, 300, 1920, 1.13f)]
    public void APieceStaysInTheWindowOnItsWay(float x, float y, float toX, float toY, float seconds)
    {
        using var game = new HeadlessHost(new());
        var star = new SceneObject("Star").Add<InteractionStar>();
        var path = star.Path(Screen.ToWorld(new(x, y)), Screen.ToWorld(new(toX, toY)));
        Assert.InRange(star.m_flyTime, seconds - 0.02f, seconds + 0.02f);
        Assert.All(path, static p => Assert.InRange(Screen.ToScreen(p).Y, 0, Screen.Height + 300));
        Assert.Equal(new Vector2(toX, toY), Vector2.Round(Screen.ToScreen(path[^1])));
    }

    [Fact]
    public void AMaskClosesAroundItsTargetWhileTheGameIsPaused()
    {
        using var game = new HeadlessHost(new());
        var root = new SceneObject("Root").Stretch().With<Canvas>().With<Raycaster>();
        var target = root.Child("Target").Size(200, 100).At(Anchor.Center, 300, 200).Fill(Color.White);
        var mask = root.Child("Mask").Stretch().With<GuidanceMask>(static m => m.Material = new Material("Hole")).With<GuidanceEventPenetrate>();
        var hole = mask.Add<CircleGuidanceController>();
        var material = mask.Get<Image>()!.Material!;
        using var pause = Clock.Freeze();
        hole.SetTarget(target.Transform, isPauseGame: true, shrinkTime: 0.5f);
        float first = material.GetFloat("_Slider"), rest = new Vector2(200, 100).Length() / 2;
        game.Run(0.25f);
        Assert.InRange(material.GetFloat("_Slider"), (first + rest) / 2 - 40, (first + rest) / 2 + 40);
        game.Run(0.5f);
        Assert.Equal(rest, material.GetFloat("_Slider"), 1);
        new SceneObject("Events").Add<EventSystem>();
        game.Step();
        var hits = new List<Hit>();
        EventSystem.Current.RaycastAll(Screen.ToScreen(target.Transform.Position), hits);
        Assert.Equal(target, hits[0].Object);
        hits.Clear();
        EventSystem.Current.RaycastAll(new Vector2(200, 200), hits);
        Assert.Equal(mask, hits[0].Object);
    }

    [Theory]
    [InlineData(2000.7f, 1500)]
    [InlineData(-3, 0)]
    [InlineData(10.9f, 10)]
    public void ACircleHasAWholeRadiusWithinItsLimits(float radius, float shown)
    {
        using var game = new HeadlessHost(new());
        var picture = new SceneObject("Picture").With<Image>();
        var mask = new SceneObject("Mask").Add<CircleMask>();
        (mask.target, mask.radius) = ([picture], radius);
        game.Step();
        Assert.Equal(shown, picture.Get<Image>()!.Material!.GetFloat("_Slider"));
    }

    [Fact]
    public void AnotherThreadGetsAManagerOnlyWhenItIsWhole()
    {
        var first = Task.Run(static () => SlowManager.Instance);
        SlowManager.Begins.Wait();
        Assert.True(SlowManager.Instance.IsWhole);
        Assert.Same(SlowManager.Instance, first.Result);
    }

    private sealed class SlowManager : StoryUtils.Singleton<SlowManager>
    {
        public static readonly ManualResetEventSlim Begins = new();

        public bool IsWhole { get; private set; }

        protected override void OnCreate()
        {
            Begins.Set();
            Thread.Sleep(50);
            IsWhole = true;
        }
    }
}
