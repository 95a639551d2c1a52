namespace QuietPieces.Game.Settings;

/// <summary>
/// Asks for consent before anything else runs, so it stands alone and needs no page manager. There is one way on. Who doesn't take it closes the game.
/// </summary>
public static class GdprAlert
{
    private const string Title = "Privacy Policy Updates";
    private const string Message =
        "We’ve embraced a few changes in our Privacy Policy to make it even easier to understand what data we collect, how it’s processed and the controls you have. "
        + "You can find more details about our updates for new European data protection laws (GDPR) by reading our Privacy Policy and Terms of Service. "
        + "By continuing, you are confirming that you are over the age of 16 or under guidance of the holder of your parental responsibility and agree to our revisions.";

    public static void Show(string urlPolicy, string urlService, Action onContinue)
    {
        if (EventSystem.Current == null) new SceneObject("Events").Add<EventSystem>();
        var root = new SceneObject(nameof(GdprAlert)).Stretch().With<Canvas>(c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", AppEntrance.SplashOrder + 1)).With<Raycaster>()
            .With<Image>(i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        float width = MathF.Min(1160, Screen.Width - 60);
        var card = root.Child("Card").Size(width, 1130).CardLook(Tokens.PopupCorner);
        card.Child("Title").Top(80).Size(width - 160, 90).Text(Title, Tokens.SectionText, weight: 900).Fitted();
        card.Child("Text").Top(210).Size(width - 160, 480).Text(Message, Tokens.BodyText, weight: 700, align: Anchor.Top).Fitted(lines: true);
        Link(card, "Privacy Policy", -width / 4.6f, urlPolicy);
        Link(card, "Terms of Service", width / 4.6f, urlService);
        card.Child("Continue").MainButton("CONTINUE", 620).Bottom(80).With<MgrInput>(input => input.onClick = _ =>
        {
            root.Destroy();
            onContinue();
        });
    }

    private static void Link(SceneObject card, string text, float x, string url) => card.Child(text).Size(440, 90).At(Anchor.Top, x, -730)
        .Text(text, Tokens.RowText, Tokens.Teal, 800).With<Label>(static l => (l.Underline, l.RaycastTarget) = (true, true))
        .With<MgrInput>(input => input.onClick = _ => Platform.Shell.OpenAddress(url));
}
