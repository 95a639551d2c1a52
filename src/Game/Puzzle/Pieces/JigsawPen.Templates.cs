namespace QuietPieces.Game.Puzzle;

internal static class JigsawPenTemplates
{
    /// <summary>The number of the piece is there for developers who look for a fault. Shown, it would part the one draw of all pieces.</summary>
    [Asset(JigsawPenViewPool.Address)]
    private static SceneObject PenCell()
    {
        var root = new SceneObject("penCell").At(Anchor.TopLeft).With<PieceTouchArea>();
        var display = root.Child("display").With<RawImage>(i => i.RaycastTarget = false).With<JigsawPenDisplay>();
        var index = root.Child("index");
        index.Active = false;
        index.With<Label>(l => l.RaycastTarget = false);
        return root.With<JigsawPenView>(v => v.SetParts(index.Get<Label>()!, display.Get<JigsawPenDisplay>()!));
    }

    [Asset("Prefab/uGUI/jigsaw/penShadow")]
    private static SceneObject PenShadow()
    {
        var root = new SceneObject("penShadow").At(Anchor.TopLeft);
        root.Transform.Pivot = new Vector2(0.5f);
        return root.With<RawImage>(i => (i.RaycastTarget, i.Color) = (false, Color.White.WithAlpha(JigsawPenShadow.ShadowAlpha))).With<JigsawPenShadow>();
    }

    [Asset("Prefab/Jigsaw/Effect/BurstWhite")]
    private static SceneObject BurstWhite() => Burst("BurstWhite", Color.White, Color.Parse("#FFF3D6"));

    [Asset("Prefab/Jigsaw/Effect/BurstYellow")]
    private static SceneObject BurstYellow() => Burst("BurstYellow", Color.Parse("#FFE08A"), Color.Parse("#F3B23E"));

    private static SceneObject Burst(string name, Color begin, Color end) => new SceneObject(name).Size(10, 10).With<Particles>(p => p.Style = new ParticleStyle
    {
        Duration = 0.1f,
        Bursts = [(0, 14)],
        Life = (0.35f, 0.7f),
        Speed = (120, 340),
        Size = (18, 40),
        Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark),
        Spread = 360,
        Additive = true,
        ColorOverLife = [begin, end, end.WithAlpha(0)],
    });
}
