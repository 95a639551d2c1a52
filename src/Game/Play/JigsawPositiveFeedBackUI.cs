namespace QuietPieces.Game.Play;

/// <summary>A word of praise and its sparks, at the height of what was done.</summary>
public sealed class JigsawPositiveFeedBackUI : Component
{
    [Setting] public RectTransform rect = null!;
    [Setting] public ClipPlayer ani_Great = null!;
    [Setting] public Particles par_Great = null!;
    [Setting] public Particles par_LuckyTool = null!;

    /// <summary>The page gets the layer with its first praise.</summary>
    public static void PlayGreatAni(SceneObject page, int type, Vector2 screen)
    {
        var layer = page.Find("PositiveFeedBack_Ani(Clone)")
            ?? CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>("Prefab/uGUI/Jigsaw/PositiveFeedBack/PositiveFeedBack_Ani"), page)!;
        layer.SiblingIndex = page.Children.Count - 1;
        layer.Get<JigsawPositiveFeedBackUI>()!.Play(type, screen);
    }

    private void Play(int type, Vector2 screen)
    {
        Screen.ToLocal(Transform, screen, out var place);
        rect.LocalPosition = new Vector2(0, place.Y);
        if (type == JigsawPositiveFeedBack.LuckyTool) par_LuckyTool.Play();
        if (type != JigsawPositiveFeedBack.EdgeGreat) return;
        ani_Great.Play("GreatAni");
        par_Great.Play();
    }

    [Asset("Prefab/uGUI/Jigsaw/PositiveFeedBack/PositiveFeedBack_Ani")]
    private static SceneObject Template()
    {
        var root = new SceneObject("PositiveFeedBack_Ani").Stretch();
        var place = root.Child("Place").Size(0, 0);
        var great = Sparks(place.Child("Great"), [Color.White, Tokens.Gold, Tokens.Coral.WithAlpha(0)]);
        var lucky = Sparks(place.Child("LuckyTool"), [Color.White, Tokens.Teal, Tokens.Gold.WithAlpha(0)]);
        var praise = place.Child("Praise").Size(620, 170).Fill(Tokens.Card, 85).Shadow().With<CanvasGroup>(g => g.Alpha = 0);
        praise.Get<Image>()!.RaycastTarget = false;
        praise.Child("Text").Stretch().Text(QelLanguage.GetTextWithId(5000005, "Border done!"), Tokens.SectionText, Tokens.Teal, 900);
        praise.With<ClipPlayer>(p => p.Add(GreatAni(), "GreatAni"));
        return root.With<JigsawPositiveFeedBackUI>(ui =>
            (ui.rect, ui.ani_Great, ui.par_Great, ui.par_LuckyTool) = (place.Transform, praise.Get<ClipPlayer>()!, great, lucky));
    }

    private static Clip GreatAni()
    {
        var scale = new Curve(new(0, 0.6f), new(0.2f, 1.08f), new(0.34f, 1), new(1.5f, 1), new(1.8f, 0.94f));
        return new Clip().Add("", ClipProperty.ScaleX, scale).Add("", ClipProperty.ScaleY, scale)
            .Add("", ClipProperty.GroupAlpha, new Curve(new(0, 0), new(0.15f, 1), new(1.5f, 1), new(1.8f, 0)));
    }

    private static Particles Sparks(SceneObject o, Color[] colors) => o.With<Particles>(p => p.Style = new ParticleStyle
    {
        Duration = 0.3f, Bursts = [(0, 36), (0.15f, 24)], Life = (0.6f, 1.2f), Speed = (260, 760), Size = (22, 54), Spin = (-180, 180), Gravity = 500,
        ColorOverLife = colors, Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark),
    }).Get<Particles>()!;
}
