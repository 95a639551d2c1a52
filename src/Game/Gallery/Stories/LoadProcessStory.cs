using System.Globalization;

namespace QuietPieces.Game.Gallery;

/// <summary>The way into a picture of a story, with what it promises. A setting shows it in place of the usual one.</summary>
public sealed class LoadProcessStory : LoadProcessViewBase
{
    /// <summary>The book stands this part of the page's height below the middle.</summary>
    private const float Lower = 0.1609375f / 2;
    [Setting] public SceneObject backObj = null!;
    [Setting] public Label progressText = null!, titleText = null!, nameText = null!, desText = null!;
    [Setting] public Image bgImage = null!, bookImage = null!, leftLine = null!, rightLine = null!, lineImage = null!;
    [Setting] public RectTransform book = null!;

    public override SceneObject BackButton => backObj;

    public override bool NeedWaitAnim() => false;

    public override IEnumerator<Wait?> GetShowAnim() => NextFrame();

    public override IEnumerator<Wait?> GetHideAnim() => NextFrame();

    public override IEnumerator<Wait?> GetEnterPlayAnim(BaseUI? playPage, Action? beforeStart) => NextFrame();

    public override void OnTweenProgress(float progress) =>
        progressText.Text = MathF.Ceiling(progress).ToString(CultureInfo.InvariantCulture) + "<size=36><b>%</b></size>";

    public override void SetBackButtonEnable(bool enable) => backObj.Active = enable;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        book.SetAnchoredPositionY(-Lower * _Global.CanvasHeight);
        if (StoryModelControl.Instance.GetContent(Model.PaintInfo.PictureMeta.GetID()) is not { } content) return;
        (nameText.Text, desText.Text) = (content.Title.ToUpperInvariant(), content.Intro);
        titleText.Text = QelLanguage.Format(5002008, "Episode {0}", content.GetSerialNumberFromParentBook());
        if (!Color.TryParse(content.ParentChapterItem.ParentBookItem.GetCoverBgColor(), out var color)) return;
        bgImage.Color = bookImage.Color = color;
        foreach (Graphic part in new Graphic[] { titleText, leftLine, rightLine, lineImage }) part.Color = color.WithAlpha(part.Color.A);
    }

    private static IEnumerator<Wait?> NextFrame()
    {
        yield return null;
    }

    [Asset(PopupLoadingBuilder.ViewStory)]
    private static SceneObject Template()
    {
        const float width = 860, height = 620;
        var root = new SceneObject("LoadProcessStory").Stretch().Fades()
            .With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        var title = root.Child("Title").Size(400, 80).At(Anchor.Center, 0, 420).Text("", Tokens.SectionText, weight: 900).Fitted();
        SceneObject Line(string name, float x, float y, float length) =>
            root.Child(name).Size(length, 6).At(Anchor.Center, x, y).Shape(Color.White.WithAlpha(0.5f), 3);
        var (left, right, below) = (Line("LeftLine", -320, 420, 160), Line("RightLine", 320, 420, 160), Line("Line", 0, 350, 120));
        var book = root.Child("Book").Size(width, height).At(Anchor.Center);
        var back = book.Child("Bg").Stretch().Shape(StoryModeTemplate.Ground, Tokens.CardCorner).Shadow();
        var icon = root.Child("BookIcon").Icon("ResArt/Image/Common/uiTabStory", 150).At(Anchor.Center, 0, 560);
        var name = book.Child("Name").Size(width - 120, 160).At(Anchor.Top, 0, -90)
            .Text("", Tokens.SectionText, Color.White, 900).Fitted(lines: true);
        var line = book.Child("Line").Size(width - 160, 160).At(Anchor.Top, 0, -270)
            .Text("", 42, Color.White.WithAlpha(0.85f)).Fitted(lines: true);
        var percent = book.Child("Percent").Size(300, 90).At(Anchor.Bottom, 0, 60).Text("", Tokens.SectionText, Color.White, 900);
        var way = root.Child("BackBtn").RoundButton("ResArt/Image/Icons/caretLeft").At(Anchor.TopLeft, Tokens.PageMargin, -60);
        return root.With<LoadProcessStory>(v =>
        {
            (v.backObj, v.book, v.bgImage, v.bookImage) = (way, book.Transform, back.Part<Image>(), icon.Part<Image>());
            (v.leftLine, v.rightLine, v.lineImage) = (left.Part<Image>(), right.Part<Image>(), below.Part<Image>());
            (v.titleText, v.progressText) = (title.Part<Label>(), percent.Part<Label>());
            (v.nameText, v.desText) = (name.Part<Label>(), line.Part<Label>());
        });
    }
}
