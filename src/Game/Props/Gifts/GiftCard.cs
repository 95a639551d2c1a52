namespace QuietPieces.Game.Props;

/// <summary>What every gift lies on: a card like that of other dialogs, over the same veil. Heights count from its upper edge.</summary>
internal static class GiftCard
{
    public const float Width = 1000, Height = 1450, ButtonWidth = 740, TitleSize = 92;

    /// <summary>With a second way below it, the button stands higher.</summary>
    public const float OnlyButtonY = -1288, ButtonY = -1190, SecondY = -1338;
    private const float TitleY = -88, LineY = -124, Margin = 90, IconSize = 60, IconGap = 28;

    /// <summary>Gold, as it lies on the card.</summary>
    private static readonly Color Light = Color.Parse("#FADFAF");

    /// <summary>What flies out of the card crosses the whole window.</summary>
    public static SceneObject Build(string name, out SceneObject card)
    {
        var root = AlertTemplates.Dim(name, out card).With<Canvas>(static c => c.Bleeds = true).With<Raycaster>().With<CanvasGroup>();
        card.Size(Width, Height).Fades();
        return root;
    }

    /// <summary>From below, like other dialogs.</summary>
    public static void Rise(SceneObject root, Action? arrived = null)
    {
        var way = AnimationParams.DefaultPopAni();
        MgrUITween.ShowPopup(root.Transform, root.Part<RectTransform>("PopupPanel"), 0, true, arrived, way.EnterTime, way.ExitTime, way.EnterEase, way.ExitEase);
    }

    /// <summary>What it is, and a line about it. They fade together.</summary>
    public static CanvasGroup Words(SceneObject card, out Label title, out Label line)
    {
        const float width = Width - 2 * Margin;
        var words = card.Child("Title").Size(width, 130).At(Anchor.Top, 0, TitleY).Text("", TitleSize, weight: 900).Fitted().With(out title).With(out CanvasGroup group);
        words.Child("Text").Size(width, 130).At(Anchor.Top, 0, LineY).Text("", Tokens.RowText, Tokens.Soft, 800, Anchor.Top).Fitted(lines: true).With(out line);
        return group;
    }

    public static Image Rays(SceneObject o)
    {
        var rays = Picture(o, "rays");
        rays.Color = Light;
        return rays;
    }

    /// <summary>The plain way beside the main one.</summary>
    public static SceneObject Second(SceneObject o, out Label words)
    {
        InMiddle(o.Size(ButtonWidth, 110), SecondY).With<Empty4Raycast>().With<CanvasGroup>();
        o.Child("Text").Stretch().Text("", Tokens.RowText, Tokens.Soft, 800).Fitted().With(out words);
        return o;
    }

    /// <summary>Says that a button leads to a card of the gallery.</summary>
    public static void ForACard(SceneObject button)
    {
        var face = button.Part<SceneObject>("Face");
        face.Child("Icon").Icon("ResArt/Image/Icons/image", IconSize, Color.White);
        face.Part<RectTransform>("Text").OffsetMin = new Vector2(40 + IconSize + IconGap, 0);
    }

    /// <summary>The sign hangs on the words, however long they are.</summary>
    public static void HangSign(Label words)
    {
        if (words.Owner.Parent!.Find("Icon") is not { } icon) return;
        float half = MathF.Min(words.PreferredWidth, words.Transform.Rect.Width) / 2;
        icon.Transform.AnchoredPosition = new Vector2(-half - IconGap / 2, 0);
    }

    /// <summary>It grows and turns about its middle, which lies this far from the top.</summary>
    public static SceneObject InMiddle(SceneObject o, float y)
    {
        o.At(Anchor.Top).Transform.Pivot = new Vector2(0.5f);
        o.Transform.AnchoredPosition = new Vector2(0, y);
        return o;
    }

    public static Image Picture(SceneObject o, string name)
    {
        o.With(out Image image, i => (i.Sprite, i.RaycastTarget) = (StaticResourceLoader.Load<Sprite>("ResArt/Image/Gift/" + name), false));
        return image;
    }
}
