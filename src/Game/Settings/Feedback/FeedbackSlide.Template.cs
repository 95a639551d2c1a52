namespace QuietPieces.Game.Settings;

public sealed partial class FeedbackSlide
{
    private const string Rows = "Scroll View/Viewport/Content/";
    private const float Between = 24, TopHeight = 232, PuzzleShadow = 48;

    [Asset("Prefab/uGUI_Pad/feedback/FeedBack")]
    [Asset("Prefab/uGUI/feedback/FeedBack")]
    private static SceneObject Template()
    {
        var root = new SceneObject("FeedBack").Stretch().With<Image>(static i => i.Bleeds = true);
        var scroll = root.Child("Scroll View").Stretch(new Edges(0, 0, 0, TopHeight)).With<Empty4Raycast>();
        var viewport = scroll.Child("Viewport").Stretch().With<RectMask>();
        var content = viewport.Child("Content").Wide(0, 1816).With<VerticalLayout>().With<FitToContent>(static f => f.Height = true);
        content.Transform.Pivot = new Vector2(0.5f, 1);
        scroll.With<ScrollView>(s => (s.Content, s.Viewport, s.Horizontal) = (content.Transform, viewport.Transform, false));

        float width = Screen.Width - 2 * Tokens.PageMargin + 2 * PuzzleShadow, height = width * 0.4f;
        content.Child("Picture").Wide(0, height - 2).Child("Puzzle").Size(width, height).At(Anchor.Top, 0, 42)
            .With<Image>(static i =>
                (i.Sprite, i.RaycastTarget) = (StaticResourceLoader.Load<Sprite>("ResArt/Image/Other/imgFeedback"), false));
        var topics = content.Child("topics").Wide(Tokens.PageMargin, 260);
        FeedbackItem.Build(topics.Child("topic_temp"));
        Title(content, "user_feedback_title", QelLanguage.GetTextWithId(5002604, "Your comment"));
        content.Child("user_feedback").Wide(Tokens.PageMargin, 340).TextField("", longest: 1000, lines: true, size: 40);
        Title(content, "user_email_title", QelLanguage.GetTextWithId(5002605, "Your e-mail"));
        content.Child("user_email").Wide(Tokens.PageMargin, 110)
            .TextField(QelLanguage.GetTextWithId(5002606, "Only if you would like an answer"), longest: 100, size: 40);
        content.Child("submit").Wide(0, 250).Child("Button").MainButton(QelLanguage.GetTextWithId(112004, "Submit"), 800).Top(84);
        var note = content.Child("stays_here").Wide(0, 90).Child("Row").Size(560, 50).At(Anchor.Top, 0, -10);
        note.Child("Lock").Icon("ResArt/Image/Icons/lock", 36, Tokens.Soft).At(Anchor.Left);
        note.Child("Text").Stretch(new Edges(50, 0, 0, 0))
            .Text(QelLanguage.GetTextWithId(5002607, "This stays on your computer."), Tokens.BodyText, Tokens.Soft, align: Anchor.Left)
                .Fitted();

        var bar = root.Child("TitleBg").Wide(Tokens.PageMargin, TopHeight);
        bar.Child("BtnBack").RoundButton("ResArt/Image/Icons/caretLeft").At(Anchor.TopLeft, 0, -60);
        bar.Child("Title").Stretch(new Edges(158, 56, 0, 56))
            .Text(QelLanguage.GetTextWithId(5002603, "What should we do better?"), Tokens.TitleText, weight: 900, align: Anchor.Left)
                .Fitted();
        return root;
    }

    private static void Title(SceneObject content, string name, string text) =>
        content.Child(name).Wide(Tokens.PageMargin, 130).Child("Text").Stretch(new Edges(28, 20, 0, 40))
            .Text(text, Tokens.RowText, weight: 800, align: Anchor.Left);
}
