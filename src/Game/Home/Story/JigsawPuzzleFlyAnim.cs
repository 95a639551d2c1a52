using System.Globalization;

namespace QuietPieces.Game.Home;

/// <summary>The pieces of the last puzzles fly into the story's window as one golden piece, and the window counts them.</summary>
public sealed class JigsawPuzzleFlyAnim : Component
{
    private const string Path = "Prefab/CompleteBonus/JigsawPuzzleFlyAnim", Fly = "Fly";
    private const float Lands = 1.28f, Gone = 1.5f, Pulse = 0.08f, Shrinks = 0.92f, Side = 168, TrailSeconds = 0.06f, NoClicks = 3;
    private const int Pulses = 4, OverWindow = 40;
    private static JigsawPuzzleFlyAnim? _latest;

    [Setting] public ClipPlayer player = null!;
    [Setting] public RectTransform badge = null!;
    [Setting] public Label countText = null!;
    [Setting] public Particles trail = null!;
    private int _pieceCount;
    private RectTransform _target = null!;
    private EntranceIconBase _entrance = null!;
    private Sequence _flight = null!;
    private float _sinceDot;
    private bool _flies;

    /// <summary>It is over, whether the pieces were counted or the page went meanwhile.</summary>
    public static event Action? Ended;

    static JigsawPuzzleFlyAnim() => Statics.OnReset(static () => (Ended, _latest) = (null, null));

    public static bool IsOn => QelXMaster.GameConfigBoolValue("jigsaw_story_collect_anim_switch");

    public static bool IsFlying
    {
        get => JigsawCorePlayLauncher.AreStarsFlying;
        private set => JigsawCorePlayLauncher.AreStarsFlying = value;
    }

    public static void TryShowAnim(SceneObject parent, RectTransform target, int pieceCount, EntranceIconBase entrance)
    {
        if (!IsOn) return;
        var anim = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(Path), parent)!.Part<JigsawPuzzleFlyAnim>();
        (anim._target, anim._pieceCount, anim._entrance) = (target, pieceCount, entrance);
        IsFlying = true;
    }

    /// <summary>At once: of their page a picture is about to be taken, and there they would hang in the air.</summary>
    public static void Arrive()
    {
        if (!_latest.Alive()) return;
        _latest._flight.Kill(complete: true);
        _latest.Owner.DestroyNow();
    }

    protected override void OnFirstFrame()
    {
        LoadingExit.DisableLoading(true);
        countText.Text = _pieceCount.ToString(CultureInfo.InvariantCulture);
        RescueGameEntranceEntryControl.AutoDisableTopEntryOnClick(NoClicks);
        Screen.ToLocal(Transform, Screen.ToScreen(_target.Position), out var end);
        player.Add(FlightTo(end), Fly);
        player.Play(Fly);
        _flies = true;
        _latest = this;
        _flight = new Sequence().Interval(Lands).Call(Land).Append(CountIn());
        _flight.OnComplete(Owner.Destroy).BindTo(Owner);
    }

    protected override void OnFrame()
    {
        _sinceDot += Clock.Delta;
        if (!_flies || _sinceDot < TrailSeconds) return;
        _sinceDot = 0;
        trail.Emit(1, badge.AnchoredPosition);
    }

    protected override void OnDestroy()
    {
        LoadingExit.DisableLoading(false);
        IsFlying = false;
        if (_entrance != null) _entrance.Owner.GetInParents<RescueHomePopups>()?.GetController()?.OnStarAnimationEnd();
        Ended?.Invoke();
    }

    private void Land()
    {
        _flies = false;
        MainStoryRepository.CoreProvider.PlaySound(StaticResourceLoader.Load<AudioClip>("MainStory/Audio/story_star"), false, 1);
    }

    /// <summary>A fourth of the pieces with each pulse.</summary>
    private Sequence CountIn()
    {
        var pulses = new Sequence();
        for (int i = 1; i <= Pulses; i++)
        {
            float share = (float)i / Pulses;
            pulses.Append(_target.ScaleTo(Shrinks, Pulse).Ease(Ease.Linear)).Call(() =>
            {
                if (_entrance != null) _entrance.UpdateEntrance([share, _pieceCount]);
            }).Append(_target.ScaleTo(1, Pulse).Ease(Ease.Linear));
        }

        return pulses.Call(() => (_entrance as RgFloatWindowJigsaw)?.OnJigsawFlyAniEnd());
    }

    /// <summary>It shows itself, and then sails down to the window.</summary>
    private static Clip FlightTo(Vector2 end)
    {
        const float starts = 0.42f, start = 60;
        return new Clip { Length = Gone }
            .Add("Badge", ClipProperty.X, new Curve(new(0, start), new(starts, start), new(Lands, end.X, 1.6f * end.X, 0)))
            .Add("Badge", ClipProperty.Y, new Curve(new(0, 0), new(starts, 0, 0, 360), new(Lands, end.Y, 2.2f * end.Y, 0)))
            .Add("Badge", ClipProperty.ScaleX, new Curve(new(0, 0), new(0.2f, 1.2f), new(0.34f, 1), new(0.9f, 1), new(Lands, 0.55f), new(Gone, 0)))
            .Add("Badge", ClipProperty.ScaleY, new Curve(new(0, 0), new(0.2f, 1.2f), new(0.34f, 1), new(0.9f, 1), new(Lands, 0.55f), new(Gone, 0)))
            .Add("Badge", ClipProperty.Rotation, new Curve(new(0, -14), new(0.34f, 6), new(Lands, -20)));
    }

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject(nameof(JigsawPuzzleFlyAnim)).Stretch().With<Canvas>(static c => (c.OverrideSorting, c.Order) = (true, OverWindow));
        root.Child("Trail").Size(0, 0).With(out Particles trail, static p => (p.Order, p.Style) = (OverWindow - 1, new ParticleStyle
        {
            Sprite = StaticResourceLoader.Load<Sprite>("ResArt/Image/Effect/dot"), Life = (0.5f, 0.6f), Size = (30, 34),
            SizeOverLife = new Curve(new(0, 1), new(1, 0.3f)), ColorOverLife = [Tokens.Gold, Tokens.Gold, Tokens.Gold.WithAlpha(0)],
        }));
        var badge = root.Child("Badge").Size(Side, Side).With<Image>(static i =>
            (i.Sprite, i.RaycastTarget) = (StaticResourceLoader.Load<Sprite>("ResArt/Image/Story/pieceGold"), false));
        badge.Transform.LocalScale = Vector2.Zero;
        badge.Child("Text").Size(100, 90).At(Anchor.Center, -5, -8).Text("", 64, Color.Parse("#5A3A06"), 900).Fitted();
        return root.With<ClipPlayer>().With<JigsawPuzzleFlyAnim>(a => (a.player, a.badge, a.countText, a.trail) =
            (root.Part<ClipPlayer>(), badge.Transform, badge.Part<Label>("Text"), trail));
    }
}
