namespace QuietPieces.Game.Spare;

public sealed partial class TotalProgressScript
{
    private const string Folder = "Prefab/CorePlay/", Gift = "ResArt/Image/Common/iconGiftBoxSmall";
    private const float GiftSize = 72;

    /// <summary>The way goes round the words.</summary>
    [Asset(Folder + nameof(ProgressStyle.ProgressPanelSurround))]
    private static SceneObject Surround()
    {
        var root = Pill(ProgressStyle.ProgressPanelSurround);
        var bar = root.Child("ProgressBar").Stretch().Shape(Tokens.Teal, 46).With<Image>(static i => (i.Kind, i.Fill) = (ImageKind.Filled, FillKind.Round));
        root.Child("Inside").Stretch(Edges.All(8)).Shape(Tokens.Card, 38);
        return Connect(root, bar);
    }

    /// <summary>The pill itself fills.</summary>
    [Asset(Folder + nameof(ProgressStyle.ProgressPanelFill))]
    private static SceneObject Fill()
    {
        var root = Pill(ProgressStyle.ProgressPanelFill);
        return Connect(root, root.Child("ProgressBar").Stretch().Shape(Tokens.Teal, 46).With<Image>(Across));
    }

    /// <summary>The upper edge of the tray; its marks stand on it.</summary>
    [Asset(Folder + nameof(ProgressStyle.ProgressPanelBar))]
    private static SceneObject Bar()
    {
        var root = new SceneObject(nameof(ProgressStyle.ProgressPanelBar)).Wide(0, 16).Fill(Tokens.Line);
        root.Transform.Pivot = new(0.5f, 0);
        var bar = root.Child("ProgressBar").Stretch().Shape(Tokens.Teal).With<Image>(Across);
        Present(root, Anchor.Bottom, 0);
        return Connect(root, bar, root.Child("Badge").Size(150, 60).At(Anchor.BottomLeft, Tokens.PageMargin, 28));
    }

    /// <summary>Among the buttons at the top, as wide as they leave room for.</summary>
    [Asset(Folder + nameof(ProgressStyle.ProgressPanelGiftBar))]
    private static SceneObject GiftBar()
    {
        const float height = 44, phone = 460, pad = 700;
        RectSaveData Top(float width) => new(new(0, -60), new(width, height), new(0.5f, 1), new(0.5f, 1), new(0.5f, 1), new Rect(0, 0, width, height));
        var root = new SceneObject(nameof(ProgressStyle.ProgressPanelGiftBar)).Size(pad, height).Shape(Tokens.Line, height / 2)
            .With<QelMultiScreen>(s => s.m_Datas = [Top(phone), Top(pad), Top(phone), Top(phone)]);
        var bar = root.Child("ProgressBar").Stretch().Shape(Tokens.Gold, height / 2).With<Image>(Across);
        Present(bar, Anchor.Left, 6);
        Connect(root, bar, root.Child("Badge").Size(130, height).At(Anchor.Left, 20));
        return root.With<TotalProgressScript>(p => (p.loopParticleTemplate, p.playParticleTemplate) = (
            Sparks(root, "Loop", new() { Loop = true, Rate = 6, Life = (0.6f, 1.1f), Speed = (20, 70), Size = (10, 20) }),
            Sparks(root, "Play", new() { Duration = 0.2f, Bursts = [(0, 24)], Life = (0.4f, 0.8f), Speed = (80, 260), Size = (14, 30), Gravity = 300 })));
    }

    private static void Across(Image image) => (image.Kind, image.Fill) = (ImageKind.Filled, FillKind.Horizontal);

    private static SceneObject Pill(ProgressStyle style) => new SceneObject(style.ToString()).Size(232, 92).At(Anchor.Top).Fill(Tokens.Line, 46);

    private static void Present(SceneObject parent, Anchor side, float y)
    {
        var gift = parent.Child("ProgressRewardImage").Icon(Gift, GiftSize, Tokens.CoralDeep).At(side, 0, y);
        gift.Transform.Pivot = new(0.5f);
        gift.Active = false;
    }

    private static Particles Sparks(SceneObject root, string name, ParticleStyle style)
    {
        var sparks = root.Child(name).With<Particles>(p =>
            (p.Order, p.Style) = (1, style with { Sprite = StaticResourceLoader.Load<Sprite>(Look.Spark), ColorOverLife = [Tokens.Gold, Tokens.Gold.WithAlpha(0)] }));
        sparks.Active = false;
        return sparks.Part<Particles>();
    }

    private static SceneObject Connect(SceneObject root, SceneObject bar, SceneObject? words = null)
    {
        var text = (words ?? root.Child("Badge").Stretch()).Child("ProgressText").Stretch().Text("", 42, weight: 900);
        return root.With<TotalProgressScript>(p =>
        {
            (p.progressBar, p.progressText, p._progressStyle) = (bar.Part<Image>(), text.Part<Label>(), Enum.Parse<ProgressStyle>(root.Name));
            p.giftImage = (root.Find("ProgressRewardImage") ?? bar.Find("ProgressRewardImage"))?.Part<Image>();
        });
    }
}
