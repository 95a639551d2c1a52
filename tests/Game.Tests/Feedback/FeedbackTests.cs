namespace QuietPieces.Game.Tests;

public class FeedbackTests
{
    [Fact]
    public void APatternVibratesOnItsDelaysUntilItIsStopped()
    {
        using var game = new HeadlessHost(new());
        var player = VibrationPlayer.Single();
        Assert.Equal(-1, player.PlayVibration());
        player.Init();
        UserInfoManager.SetVibrateOn(true);
        var pattern = new VibrationObject { vibrations = [new(), new() { delay = 0.1f }, new() { delay = 0.3f }] };
        int Felt() => game.Shell.Calls.Count(c => c.Contains("Vibrate"));
        player.PlayVibration(pattern);
        game.Run(0.05f);
        Assert.Equal(1, Felt());
        game.Run(0.35f);
        Assert.Equal(3, Felt());
        int token = player.PlayVibration(pattern);
        game.Run(0.05f);
        player.StopVibration(token);
        player.PlayVibration(new VibrationObject { vibrations = [] });
        game.Run(1);
        Assert.Equal(4, Felt());
        // Everybody is back.
        Assert.Empty(player.Owner.Children);
    }

    [Fact]
    public void APoolParksUpToItsLimitAndHandsOutTheOldest()
    {
        using var game = new HeadlessHost(new());
        var manager = RecyclableManager.Instance;
        var root = new SceneObject("Root");
        Assert.True(manager.InitObjectPool("Cards", new SceneObject("Card"), typeof(Card), 2));
        Assert.False(manager.InitObjectPool("Cards", new SceneObject("Card"), typeof(Card), 2));
        SceneObject[] cards = [.. Enumerable.Range(0, 3).Select(_ => manager.GetObject("Cards", root)!)];
        foreach (var card in cards) manager.RecycleObject("Cards", card);
        game.Step();
        Assert.Equal((true, false), (cards[1].Alive(), cards[2].Alive()));
        Assert.Same(cards[0], manager.GetObject("Cards", root));
        Assert.Equal("create recycle fetch", cards[0].Get<Card>()!.Told);
        Assert.Equal("create destroy", string.Join(' ', Card.Last));
        manager.DestroyPoolByName("Cards");
        manager.RecycleObject("Cards", cards[0]);
        game.Step();
        Assert.False(cards[0].Alive());
    }

    [Fact]
    public void ARecordedClipMovesOnlyItsOwnNumbersAndMayEndElsewhere()
    {
        using var game = new HeadlessHost(new());
        var root = new SceneObject("Root").With<Image>(i => i.Color = new Color(0.5f, 0.5f, 0.5f));
        var child = root.Child("Child").At(Anchor.Center, 7, 9);
        DoTweenClipCurve Curve(string path, string type, string property, float from, float to) => new()
        {
            m_Name = property, m_Path = path, m_TypeAssemblyQualifiedName = type, m_PropertyName = property,
            m_Curve = [new(0, from), new(0.5f, to)],
        };
        var clip = new DoTweenClip
        {
            m_Duration = 0.5f,
            m_Curves =
            [
                Curve("", "Graphic", "m_Color.a", 1, 0.25f), Curve("Child", "RectTransform", "m_AnchoredPosition.x", 100, 300),
                Curve("Gone", "RectTransform", "m_AnchoredPosition.x", 0, 1), Curve("Child", "System.IO.File", "m_IsActive", 0, 0),
                Curve("Child", "RectTransform", "localEulerAnglesRaw.z", 0, 90), Curve("Child", "RectTransform", "localEulerAnglesRaw.x", 0, 45),
            ],
        };
        root.Transform.DoAnimationClipRelative(clip, 0);
        game.Run(0.6f);
        Assert.Equal(new Color(0.5f, 0.5f, 0.5f, 0.25f), root.Get<Image>()!.Color);
        Assert.Equal((new Vector2(207, 9), 90f, true), (child.Transform.AnchoredPosition, child.Transform.LocalRotation, child.Active));
        clip.SetLastKeyCurveValue("m_AnchoredPosition.x", 5, root.Transform);
        DoTweenModuleAnimationClip.Internal_DoAnimationClip(clip.GetPropertyBridges(root.Transform), clip.Duration, reset: true);
        Assert.Equal(100, child.Transform.AnchoredPosition.X);
        game.Run(0.6f);
        Assert.Equal(5, child.Transform.AnchoredPosition.X);
    }

    private sealed class Card : RecyclableMono
    {
        private readonly List<string> _told = [];

        public static List<string> Last { get; private set; } = [];

        public string Told => string.Join(' ', _told);

        public override void OnRecyclableCreate() => Tell("create");

        public override void OnRecyclableFetched() => Tell("fetch");

        public override void OnRecyclableRecycled() => Tell("recycle");

        public override void OnRecyclableDestroy() => Tell("destroy");

        private void Tell(string what)
        {
            _told.Add(what);
            if (what == "destroy") Last = _told;
        }
    }
}
