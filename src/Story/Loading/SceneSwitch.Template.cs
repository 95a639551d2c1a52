namespace QuietPieces.Story;

public sealed partial class SceneSwitch
{
    private const float PaperWidth = 1060, PaperHeight = 1420, PictureWidth = 900, PictureHeight = 1077;

    /// <summary>Covers after half a second and uncovers half a second before its end. In between it may be held.</summary>
    [Asset(_prefabPath)]
    private static SceneObject Template()
    {
        var root = new SceneObject("SceneSwitch").With<Canvas>().With<Raycaster>();
        root.With<CanvasGroup>(static g => (g.AsOne, g.Alpha) = (true, 0))
            .With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        root.Active = false;
        var paper = root.Child("imgStoryPaper").Size(PaperWidth, PaperHeight).CardLook();
        var display = paper.Child("SceneDisplay").Stretch();
        var picture = display.Child("SceneImage").Top(80).Size(PictureWidth, PictureHeight).With<RectMask>(static m => m.Radius = 28);
        CacheImage.Build(picture.Child("CacheImage").Size(PictureWidth, PictureHeight), Tokens.Line);
        display.Child("Description").Bottom(90).Size(PictureWidth, 100).Text("", Tokens.SectionText, weight: 900).Fitted();
        root.Child("Text").At(Anchor.Center, 0, -PaperHeight / 2 - 90).Size(PictureWidth, 60).Text("", Tokens.RowText, Tokens.Soft);
        var clip = new Clip { Length = 2.6f };
        clip.Add("", ClipProperty.GroupAlpha,
            new Curve(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(2.1f, 1), new CurveKey(2.6f, 0)));
        return root.With<ClipPlayer>(player => player.Add(clip, "SceneSwitch"));
    }
}
