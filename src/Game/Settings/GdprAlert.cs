namespace QuietPieces.Game.Settings;

/// <summary>
/// Asks for consent before anything else runs, so it stands alone and needs no page manager. There is one way on. Who doesn't take it closes the game.
/// </summary>
public static partial class GdprAlert
{
    public static void Show(string urlPolicy, string urlService, Action onContinue)
    {
        // It brings the fonts of all languages, and whoever hears the click.
        UiScene.Find();
        var words = Own;
        var root = new SceneObject(nameof(GdprAlert)).Stretch().With<Canvas>(c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", AppEntrance.SplashOrder + 1)).With<Raycaster>()
            .With<Image>(i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        float width = MathF.Min(1160, Screen.Width - 60);
        var card = root.Child("Card").Size(width, 1130).CardLook(Tokens.PopupCorner);
        card.Child("Title").Top(80).Size(width - 160, 90).Text(words.Title, Tokens.SectionText, weight: 900).Fitted();
        card.Child("Text").Top(210).Size(width - 160, 480).Text(words.Message, Tokens.BodyText, weight: 700, align: Anchor.Top).Fitted(lines: true);
        Link(card, "Policy", words.Policy, -width / 4.6f, urlPolicy);
        Link(card, "Terms", words.Terms, width / 4.6f, urlService);
        card.Child("Continue").MainButton(words.Continue, 620).Bottom(80).With<MgrInput>(input => input.onClick = _ =>
        {
            root.Destroy();
            onContinue();
        });
    }

    private static void Link(SceneObject card, string name, string text, float x, string url) => card.Child(name).Size(440, 90).At(Anchor.Top, x, -730)
        .Text(text, Tokens.RowText, Tokens.Teal, 800).Fitted().With<Label>(static l => (l.Underline, l.RaycastTarget) = (true, true))
        .With<MgrInput>(input => input.onClick = _ => Platform.Shell.OpenAddress(url));
}
