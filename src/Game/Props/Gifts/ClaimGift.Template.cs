namespace QuietPieces.Game.Props;

/// <summary>How a gift comes in, and where its buttons stand.</summary>
public sealed class ClaimGiftAnimation : Component
{
    private const float ButtonY = -1538, Wide = 670, Narrow = 560, Second = 400, Gap = 40, Margin = 70;
    private static readonly Color Sign = Color.Parse("#F6C503"), Night = Color.Parse("#14100C");

    /// <summary>A quest's gift bursts.</summary>
    public void Appear(bool burst)
    {
        var (group, light) = (this.Part<CanvasGroup>(), this.Part<RectTransform>("PropGet"));
        (group.Alpha, light.LocalScale) = (0, new Vector2(0.4f));
        new Sequence().Append(group.FadeTo(1, 0.2f)).Insert(0, light.ScaleTo(1, 0.45f).Ease(Ease.OutBack))
            .CallAt(0.25f, () =>
            {
                if (burst) this.Part<Particles>("3").Play();
            }).BindTo(this);
    }

    /// <summary>Two stand beside each other: with a card, and without. One stands in the middle, and costs nothing.</summary>
    internal static void SetButtons(SceneObject panel, string claim, string? second)
    {
        var (main, other) = (panel.Part<SceneObject>("ClaimDoubleButton"), panel.Part<SceneObject>("ClaimButton"));
        main.Part<Label>("Face/Text").Text = claim;
        other.Active = main.Part<SceneObject>("Face/Image").Active = second is not null;
        if (second is null) return;
        other.Part<Label>("Text").Text = second;
        main.Transform.SizeDelta = main.Transform.SizeDelta with { X = Narrow };
        main.Transform.AnchoredPosition = new Vector2(-(Second + Gap) / 2, ButtonY);
        main.Part<RectTransform>("Face/Text").OffsetMin = new Vector2(120, 0);
    }

    [Asset("Prefab/uGUI/GiftAlert/ClaimGift/ClaimGift")]
    private static SceneObject Template()
    {
        var root = new SceneObject("ClaimGift").Stretch().With<Canvas>(static c => c.Bleeds = true).With<Raycaster>()
            .With<Image>(static i => (i.Color, i.Bleeds) = (Color.Black, true)).With<CanvasGroup>();
        // The page below has words as well, and these lie right over them.
        root.Child("Shade").Stretch().Shape(Night.WithAlpha(0.7f)).With<Image>(static i => i.Bleeds = true);
        var gift = Middle(root.Child("PropGet").Size(10, 10), 0, -903);
        var back = gift.Child("PropBackground").Size(10, 10);
        GiftStage.Picture(back.Child("PropGetBackground").Size(1100, 1100), "rays").SetAlpha(0.75f);
        back.Child("Prop").Size(360, 360);
        gift.Child("Number").Size(10, 10).Child("Number1").Size(10, 10).Child("Text").Size(500, 130).At(Anchor.Center, 0, -250).Text("", 110, Sign, 900);
        var title = root.Child("Title").Size(Screen.Width - 2 * Margin, 130).At(Anchor.Top, 0, -435).Text("", 100, Color.White, 900).Fitted().With<CanvasGroup>();
        title.Child("Text").Size(Screen.Width - 2 * Margin, 110).At(Anchor.Top, 0, -130).Text("", Tokens.RowText, UIColorHelper.WhiteAlpha70, 800).Fitted(lines: true);
        var main = Middle(root.Child("ClaimDoubleButton").MainButton("", Wide), 0, ButtonY).With<CanvasGroup>();
        main.Part<SceneObject>("Face").Child("Image").Icon("ResArt/Image/Icons/image", 56, Color.White).At(Anchor.Left, 60);
        var other = Middle(root.Child("ClaimButton").Size(Second, 120), (Narrow + Gap) / 2, ButtonY).With<Empty4Raycast>().With<CanvasGroup>();
        other.Child("Text").Stretch().Text("", Tokens.RowText, Color.White, 800).Fitted();
        Middle(root.Child("3").Size(10, 10), 0, -903).With<Particles>(static p => p.Style = GiftStage.Sparks(30, 500, 1100));
        root.Child("Close").RoundButton("ResArt/Image/Icons/x").At(Anchor.TopRight, -48, -48);
        return root.With<ClaimGiftAnimation>();
    }

    private static SceneObject Middle(SceneObject o, float x, float y)
    {
        GiftStage.InMiddle(o, y).Transform.AnchoredPosition = new Vector2(x, y);
        return o;
    }
}
