namespace QuietPieces.Base.Ui;

internal static class RateAlertTemplate
{
    private const string Path = "Prefab/uGUI/RateAlert/RateAlert";
    private const string Box = "PopupPanel/";
    private const float StarSize = 116, ButtonHeight = 124;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = AlertTemplates.Dim("RateAlert", out var box);
        box.Size(860, 700);
        var text = box.Child("Text").Stretch();
        text.Child("Title").Size(740, 80).At(Anchor.Top, 0, -76).Text("", 52, weight: 900).Fitted();
        text.Child("Content").Size(700, 130).At(Anchor.Top, 0, -168).Text("", Tokens.BodyText, Tokens.Soft).Get<Label>()!.Wrap = true;
        var stars = box.Child("StarBG").Size(760, StarSize).At(Anchor.Center, 0, -20);
        for (int i = 1; i <= 5; i++)
        {
            var star = stars.Child($"Star{i}").Size(StarSize, StarSize).At(Anchor.Center, (i - 3) * 140).With<Empty4Raycast>();
            star.Child("Line").Icon("ResArt/Image/Icons/starLine", StarSize, Tokens.Gold);
            star.Child("Fill").Icon("ResArt/Image/Icons/starFill", StarSize, Tokens.Gold).With<CanvasGroup>(static g => g.Alpha = 0);
        }

        stars.Child("5StarEffect").Size(10, 10).With<Particles>(static p => p.Style = new ParticleStyle
        {
            Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark), Duration = 0.3f, Bursts = [(0, 30)], Life = (0.6f, 1.2f), Speed = (200, 620), Size = (24, 56), Gravity = 300,
            ColorOverLife = [Tokens.Gold, Tokens.Gold.WithAlpha(0)],
        });
        Button(box, "CancelBtn", Color.Clear, Tokens.Soft).At(Anchor.Bottom, 0, 56).With<CanvasGroup>();
        var both = box.Child("Button").Size(760, ButtonHeight).At(Anchor.Bottom, 0, 56).With<CanvasGroup>();
        Button(both, "CancelBtn1", Tokens.Line, Tokens.Ink).At(Anchor.Left, 20);
        Button(both, "NextBtn", Tokens.Teal, Color.White).At(Anchor.Right, -20);
        both.Active = false;
        return root.With<ClipPlayer>(static player =>
        {
            for (int count = 1; count <= 5; count++) player.Add(Stars(count), $"{count}star");
        });
    }

    private static SceneObject Button(SceneObject parent, string name, Color color, Color text)
    {
        var button = parent.Child(name).Size(350, ButtonHeight).Fill(color, ButtonHeight / 2).With<PressLook>();
        button.Child("Text").Stretch().Text("", 42, text, 900);
        return button;
    }

    /// <summary>One star after the other turns gold. After five the other buttons come; with fewer there is time to read.</summary>
    private static Clip Stars(int count)
    {
        var clip = new Clip();
        for (int i = 0; i < count; i++)
        {
            string star = $"{Box}StarBG/Star{i + 1}/Fill";
            float at = i * 0.09f;
            var size = Keys((at, 0.4f), (at + 0.16f, 1.25f), (at + 0.3f, 1));
            clip.Add(star, ClipProperty.GroupAlpha, Keys((at, 0), (at + 0.1f, 1))).Add(star, ClipProperty.ScaleX, size).Add(star, ClipProperty.ScaleY, size);
        }

        if (count < 5) return clip.At(1.9f, "StarAnimationComplete");
        return clip.Add(Box + "CancelBtn", ClipProperty.GroupAlpha, Keys((0.3f, 1), (0.5f, 0))).Add(Box + "CancelBtn", ClipProperty.Active, Keys((0, 1), (0.5f, 1), (0.51f, 0)))
            .Add(Box + "Button", ClipProperty.Active, Keys((0, 0), (0.49f, 0), (0.5f, 1))).Add(Box + "Button", ClipProperty.GroupAlpha, Keys((0.5f, 0), (0.7f, 1)))
            .At(0.6f, "StarLoopAnimation").At(0.9f, "StarAnimationComplete");
    }

    private static Curve Keys(params (float Time, float Value)[] keys) => new([.. keys.Select(static k => new CurveKey(k.Time, k.Value))]);
}
