namespace QuietPieces.Game.Gallery;

// The same page in a wide window: its banner goes over the whole width, and words stand below their pictures.
internal static partial class StoryModeTemplate
{
    public const float WideSide = 600;

    [Asset(Pad + "StoryModeCategoryTopWide")]
    private static SceneObject WideTop()
    {
        const float width = 2600;
        var top = new SceneObject("Top").Size(Screen.Width, 806).At(Anchor.TopLeft);
        CacheImage.Build(top.Child("CacheImage")).With<CategorySlideTopPicZoom>().With(out CacheImage banner);
        top.Child("cover").Shape(Color.White).With(out GradientUtil cover);
        CacheImage.Build(top.Child("StoryChapterTitle").Size(1350, 300).At(Anchor.Top, 0, -390)).With(out CacheImage image);
        top.Child("Book").Size(width, 210).At(Anchor.Top, 0, -420).Text("", 152, Color.White, 900).Fitted().With(out Label book);
        top.Child("StoryChapterDes").Size(width, 90).At(Anchor.Top, 0, -636).Text("", 64, weight: 800).Fitted().With(out Label chapter);
        top.Child("Path").Stretch();
        return top.With<StoryModeCategorySlideTop>(t => (t._banner, t._titleImage, t._cover, t._book, t._chapter) = (banner, image, cover, book, chapter));
    }

    [Asset(Pad + "CategoryStoryModeItemWide")]
    private static SceneObject Column()
    {
        const float width = 670;
        var column = new SceneObject("Column").Size(width, 0).At(Anchor.Top);
        var parts = Picture(column.Child("Picture").At(Anchor.Top), WideSide);
        var words = column.Child("Words").Size(width, 0).At(Anchor.Top, 0, -WideSide - 14).With(out CanvasGroup group);
        Label Line(string name, float size, int weight) =>
            words.Child(name).Size(width, 0).At(Anchor.Top).Text("", size, Color.White, weight).Fitted(lines: true).Part<Label>();
        return column.With(parts).With<StoryModeRowItem>(r =>
            (r._words, r._num, r._title, r._des) = (group, Line("StoryNum", 48, 900), Line("StoryTitle", 56, 900), Line("StoryDes", 42, 700)));
    }
}
