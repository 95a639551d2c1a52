namespace QuietPieces.Game.Gallery;

/// <summary>The banner of a chapter, with the names of the book and the chapter.</summary>
public sealed class StoryModeCategorySlideTop : Component
{
    [Setting] public CacheImage _banner = null!, _titleImage = null!;
    [Setting] public Label _book = null!, _chapter = null!;
    [Setting] public GradientUtil _cover = null!;

    /// <summary>Only beside a banner that ends with the canvas.</summary>
    [Setting] public SceneObject? _sides;

    public void InitTop(StoryChapterItemMeta chapter, Color theme)
    {
        StoryModeTemplate.Show(_banner, chapter.GetStoryBanner());
        // A title that is a picture can't be translated, so there is one only where the table wants it.
        StoryModeTemplate.Show(_titleImage, chapter.GetStoryTitleImage());
        _book.Text = _titleImage.Owner.Active ? "" : chapter.ParentBookItem.Title;
        (_chapter.Text, _chapter.Color) = (chapter.Title, StoryModeTemplate.AccentOf(chapter.ParentBookItem));
        (_cover.topColor, _cover.bottomColor) = ((Color32)theme.WithAlpha(0), (Color32)theme);
        _sides?.FadesIntoPage(PageSides.Left | PageSides.Right, theme);
    }

    /// <summary>Over the whole width of a wide window, and no higher than the words need: the rest of the picture is cut.</summary>
    public void GoAcross()
    {
        // Some pictures end a little before their edges.
        const float highest = 1000, proportion = 2.56f, inside = 0.98f;
        float width = Screen.Window.Width, whole = width / inside / proportion, height = MathF.Min(whole, highest);
        foreach (var (part, high, below) in new[] { (_banner.Transform, height, 0f), (_cover.Transform, height * 0.85f, 8f) })
        {
            part.Owner.Size(width, high).At(Anchor.Top);
            (part.Pivot, part.AnchoredPosition) = (new Vector2(0.5f, 0), new Vector2(0, -height - below));
        }

        _banner.display!.DisplayImage.Uv = new Rect((1 - inside) / 2, (1 - height / whole) / 2, inside, height / whole);
        _banner.Part<CategorySlideTopPicZoom>().SetHeight(height);
    }
}
