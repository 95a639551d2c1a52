namespace QuietPieces.Game.Surveys;

public sealed partial class UISlideUserSurvey
{
    private const float BarHeight = 18, BarGap = 14;
    private const float TopHeight = 360, BottomHeight = 280;

    [Asset("Prefab/uGUI_Pad/SlideUserSurvey")]
    [Asset("Prefab/uGUI/SlideUserSurvey")]
    private static SceneObject Template()
    {
        var root = new SceneObject(nameof(UISlideUserSurvey)).Stretch().PaperLook();
        var scroll = root.Child("Scroll View").Stretch(new Edges(0, BottomHeight, 0, TopHeight)).With<Empty4Raycast>().With<RectMask>();
        var content = scroll.Child("Content").Wide(0, 0);
        scroll.With<ScrollView>(s =>
            (s.Content, s.Viewport, s.Horizontal, s.Movement) = (content.Transform, scroll.Transform, false, MovementKind.Clamped));

        var top = root.Child("Top").Wide(Tokens.PageMargin, 200);
        top.Child("Text").Size(1000, 100).At(Anchor.TopLeft, 0, -64).Text("", Tokens.TitleText, weight: 900, align: Anchor.Left).Fitted();
        top.Child("BtnClose").RoundButton("ResArt/Image/Icons/x").At(Anchor.TopRight, 0, -60);

        var progress = root.Child("Progress").Wide(Tokens.PageMargin, 120);
        progress.Transform.AnchoredPosition = new Vector2(0, -224);
        progress.Child("ProgressContent").Wide(0, BarHeight).Child("Bar").Shape(Tokens.Line, BarHeight / 2);
        progress.Child("Bulb").Icon("ResArt/Image/Icons/bulb", 40, Tokens.Gold).At(Anchor.TopLeft, 0, -48);
        progress.Child("ProgressDes").Size(760, 50).At(Anchor.TopLeft, 54, -43).Text("", Tokens.BodyText, Tokens.Soft, align: Anchor.Left)
            .Fitted();
        progress.Child("ProgressText").Size(160, 50).At(Anchor.TopRight, 0, -43).Text("", Tokens.BodyText, Tokens.Soft, 800, Anchor.Right);

        var loading = root.Child("TextLoading").Size(800, 120).Text("", Tokens.SectionText, Tokens.Soft, 800);
        loading.With<LoadingText>(l => l.text = loading.Get<Label>());
        root.Child("BtnNext").MainButton("", 800).Bottom(88);
        return root;
    }
}
