namespace QuietPieces.Game.Gallery;

/// <summary>The row of storybooks and their cards.</summary>
internal static class StoryBookTemplate
{
    private const float CoverWidth = 480, CardHeight = 840, Corner = 48, Top = 186, Fade = 140;

    /// <summary>A phone shows the words below a narrower cover's side.</summary>
    public static float CardWidth => MathF.Min(1080, Screen.Width - 2 * Tokens.PageMargin);

    [Asset("Prefab/uGUI/PageGalleryNew/Style/Story/StyleStory")]
    private static SceneObject Books()
    {
        var row = PageGalleryTemplate.Row(StyleStory.Height);
        PageGalleryTemplate.Heading(row, 990001, "Storybooks", Tokens.SectionText, -50, out var title);
        var flag = row.Child("New").Size(24, 24).At(Anchor.TopLeft, 0, -92).Shape(Tokens.Coral, 12);
        var strip = PageGalleryTemplate.Strip(row, Top);
        var card = Card(row.Child("Card"));
        card.Active = false;
        return row.With<StyleStory>(r =>
            (r._scrollRect, r._itemPrefab, r._title, r._newFlag) = (strip.Part<VHScrollRect>(), card, title.Part<Label>(), flag));
    }

    private static SceneObject Card(SceneObject card)
    {
        float cover = MathF.Min(CoverWidth, CardWidth * 0.44f), left = cover + 60, width = CardWidth - left - 50;
        card.Size(CardWidth + StyleStoryItem.Gap, StyleStory.Height - Top).At(Anchor.TopLeft);
        var ground = card.Child("Ground").Size(CardWidth, CardHeight).At(Anchor.TopLeft).Shape(StoryModeTemplate.Ground, Corner).Shadow();
        CacheImage.Build(ground.Child("CacheImage").Size(cover, CardHeight).At(Anchor.TopLeft).With<Empty4Raycast>())
            .With(out CacheImage picture);
        // Colours run from top to bottom only, so it lies on its side.
        var edge = ground.Child("Edge").Size(CardHeight, Fade).At(Anchor.TopLeft);
        edge.Transform.Pivot = new Vector2(0.5f);
        edge.Transform.AnchoredPosition = new Vector2(cover - Fade / 2 + 2, -CardHeight / 2);
        edge.Transform.LocalRotation = 90;
        edge.Shape(Color.White).With(out GradientUtil fade);

        SceneObject Words(string name, float top, float height, float size, int weight, Color color) =>
            ground.Child(name).Size(width, height).At(Anchor.TopLeft, left, -top)
                .Text("", size, color, weight, Anchor.TopLeft).Fitted(lines: true);
        var name = Words("Name", 106, 180, 76, 900, Color.White);
        var line = Words("Line", 308, 170, Tokens.BodyText, 700, Color.White.WithAlpha(0.8f));
        float bar = StyleStoryItem.BarWidth;
        ground.Child("Track").Size(bar, 18).At(Anchor.TopLeft, left, -559).Shape(Color.White.WithAlpha(0.2f), 9);
        ground.Child("Bar").Size(0, 18).At(Anchor.TopLeft, left, -559).Shape(Tokens.Gold, 9).With(out Image progress);
        ground.Child("Count").Size(90, 60).At(Anchor.TopLeft, left + bar + 24, -538)
            .Text("", 38, Tokens.Gold, 900, Anchor.Left).Fitted().With(out Label count);
        var button = ground.Child("Button").Size(bar, 108).At(Anchor.TopLeft, left, -635).Fill(Tokens.Gold, 54).With<PressLook>();
        button.Child("Text").Stretch(Edges.All(20))
            .Text(QelLanguage.GetTextWithId(990002, "Read on"), Tokens.RowText, weight: 900).Fitted();
        var done = ground.Child("Complete").Size(64, 64).At(Anchor.BottomLeft, 28, 28)
            .Shape(Tokens.Gold, 32).With(out CanvasGroup complete);
        done.Child("CompleteIconTick").Icon("ResArt/Image/Icons/check", 36, Color.White);
        return card.With<StyleStoryItem>(i =>
        {
            (i._bgImage, i._cacheImage, i._edge, i._button) = (ground.Part<Image>(), picture, fade, button);
            (i._topicName, i._topicIntroduction) = (name.Part<Label>(), line.Part<Label>());
            (i._progressFg, i._progressText, i.completeCanvasGroup) = (progress, count, complete);
        });
    }
}
