namespace QuietPieces.Game.Workbench;

/// <summary>All eases side by side, a sequence, a clip with its handlers, a burst of particles.</summary>
public sealed class MotionRoom : Room
{
    private static readonly (string Name, Func<float, float> Way)[] Eases =
    [
        ("Linear", Ease.Linear),
        ("InSine", Ease.InSine), ("OutSine", Ease.OutSine), ("InOutSine", Ease.InOutSine),
        ("InQuad", Ease.InQuad), ("OutQuad", Ease.OutQuad), ("InOutQuad", Ease.InOutQuad),
        ("InCubic", Ease.InCubic), ("OutCubic", Ease.OutCubic), ("InOutCubic", Ease.InOutCubic),
        ("InQuart", Ease.InQuart), ("OutQuart", Ease.OutQuart), ("InOutQuart", Ease.InOutQuart),
        ("InQuint", Ease.InQuint), ("OutQuint", Ease.OutQuint), ("InOutQuint", Ease.InOutQuint),
        ("InCirc", Ease.InCirc), ("OutCirc", Ease.OutCirc), ("InOutCirc", Ease.InOutCirc),
        ("InBack", Ease.InBack), ("OutBack", Ease.OutBack), ("InOutBack", Ease.InOutBack),
        ("Bezier", Ease.Bezier(0.7f, 0, 0.2f, 1)),
    ];

    public override void Build(SceneObject page)
    {
        for (int i = 0; i < Eases.Length; i++) ShowEase(page, i);
        ShowSequence(page.Box("Sequence", 440, 400, Tokens.Card, 56).At(Anchor.BottomLeft, 60, 60));
        ShowClip(page.Box("Clip", 440, 400, Tokens.Card, 56).At(Anchor.Bottom, 0, 60));
        ShowParticles(page.Box("Particles", 440, 400, Tokens.Card, 56).At(Anchor.BottomRight, -60, 60));
    }

    private static void ShowEase(SceneObject page, int i)
    {
        const int PerColumn = 12;
        const float Row = 110, Way = 380;
        float x = 60 + i / PerColumn * 728, y = -40 - i % PerColumn * Row;
        page.Words(Eases[i].Name, 34, align: Anchor.Left).Size(230, 60).At(Anchor.TopLeft, x, y);
        var track = page.Box("Track", Way + 56, 8, Tokens.Line, 4).At(Anchor.TopLeft, x + 230, y - 26);
        var dot = track.Box("Dot", 56, 56, Tokens.Teal).Left(0);
        dot.Transform.MoveXTo(Way, 1.4f).Ease(Eases[i].Way).Loops(-1, Loop.PingPong);
    }

    private static void ShowSequence(SceneObject card)
    {
        card.Words("Sequence", 36, Tokens.Soft).Top(24);
        var box = card.Box("Box", 110, 110, Tokens.Coral).At(Anchor.Center, -120, -60);
        new Sequence()
            .Append(box.Transform.JumpTo(new Vector2(120, -60), 130, 2, 0.9f).Ease(Ease.Linear))
            .Join(box.Transform.RotateTo(-180, 0.9f))
            .Append(box.Transform.ScaleTo(1.3f, 0.2f).Ease(Ease.OutBack))
            .Join(box.Get<Image>()!.ColorTo(Tokens.Gold, 0.2f))
            .Interval(0.3f)
            .Append(box.Transform.ScaleTo(1, 0.2f))
            .Append(box.Transform.MoveTo(new Vector2(-120, -60), 0.6f).Ease(Ease.InOutQuart))
            .Join(box.Transform.RotateTo(0, 0.6f))
            .Interval(0.4f)
            .Loops(-1).BindTo(box);
    }

    private static void ShowClip(SceneObject card)
    {
        card.Words("Clip", 36, Tokens.Soft).Top(24);
        var box = card.Box("Box", 110, 110, Tokens.Teal).At(Anchor.Center, 0, -40);
        var label = card.Words("", 34).Bottom(24).Get<Label>()!;
        int landed = 0;
        var clip = new Clip()
            .Add("Box", ClipProperty.Y, new Curve(new(0, -60), new(0.4f, 80), new(0.8f, -60, -700), new(1.2f, -60)))
            .Add("Box", ClipProperty.ScaleY, new Curve(new(0, 1), new(0.4f, 1.15f), new(0.8f, 0.75f), new(1, 1), new(1.2f, 1)))
            .At(0.8f, "Landed");
        card.With<StateAnimator>(a =>
        {
            a.State("jump", clip, loop: true);
            a.On("Landed", () => label.Text = $"landed: {++landed}");
            a.Play("jump");
        });
    }

    private static void ShowParticles(SceneObject card)
    {
        card.Words("Particles", 36, Tokens.Soft).Top(24);
        var particles = card.Child("Burst").At(Anchor.Center, 0, 20).Add<Particles>();
        particles.Order = 10;
        particles.Style = new ParticleStyle
        {
            Duration = 1.6f, Loop = true, Bursts = [(0, 60)], Life = (0.7f, 1.4f), Speed = (150, 600), Size = (14, 34), Spin = (-360, 360), Gravity = 900,
            SizeOverLife = new Curve(new(0, 1), new(1, 0)), ColorOverLife = [Tokens.Gold, Tokens.Coral, Tokens.Coral.WithAlpha(0)],
        };
        particles.Play();
        card.Button("Burst", 200, 80, () => particles.Emit(200)).Bottom(24);
    }
}
