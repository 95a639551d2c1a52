namespace QuietPieces.Game.Finish;

public abstract partial class PicturePopupView
{
    private const string FreshPath = "Prefab/CorePlay/PicturePopup/PicturePopupView";
    protected const string CompactPath = FreshPath + "Compact";

    /// <summary>Where things stand is said by the layout of the page.</summary>
    [Asset(FreshPath)]
    [Asset(CompactPath)]
    private static SceneObject Template()
    {
        var root = new SceneObject("PicturePopupView").Stretch().With<Canvas>(static c => c.Bleeds = true).With<Raycaster>();
        WaveBehind(root);
        var content = root.Child("ShowAnimationPanel").Stretch().With<CanvasGroup>();
        var frame = content.Child("PlayHistoryBackPanel").Size(1080, 1180).Top(0);
        JigsawWellDonePageView.BuildCard(frame);
        content.Child("Title").Size(Screen.Width - 336, 110).Bottom(0).Text("", 62, weight: 900).Fitted();
        content.Child("SubTitleText").Size(Screen.Width - 260, 150).Bottom(0).Text("", 42).Fitted(lines: true);
        JigsawWellDonePageView.Row(content.Child("PicturePopupButtonsView")).Bottom(0);
        var multi = content.Child("MultifunctionButton").Size(720, Tokens.MainButtonHeight).Bottom(0).With<PressLook>();
        var back = multi.Child("BackImage").Stretch().Fill(Tokens.Teal, 70);
        var icon = multi.Child("Icon").Icon("ResArt/Image/PicturePopup/iconShare", 52).At(Anchor.Left, 60);
        var text = multi.Child("Text").Size(500, 80).At(Anchor.Center).Text("", Tokens.MainButtonText, Color.White, 900);
        multi.With<MultifunctionButton>(m => (m.backImage, m.icon, m.text) = (back.Get<Image>()!, icon.Get<Image>()!, text.Get<Label>()!));
        content.Child("TopCloseButton").RoundButton("ResArt/Image/Icons/x").At(Anchor.TopRight, -Tokens.PageMargin, -28).Active = false;
        // Its size in the layout is what it lacks on both sides.
        var sub = content.Part<RectTransform>("SubTitleText");
        (sub.AnchorMin, sub.AnchorMax) = (default, new Vector2(1, 0));
        return root;
    }

    internal static void WaveBehind(SceneObject root)
    {
        var wave = root.Child("BackAnimationPanel").Size(Screen.Width, Screen.Height).At(Anchor.Center).With<RawImage>();
        var still = wave.Child("Still").Stretch().With<RawImage>(static i => (i.Enabled, i.RaycastTarget) = (false, false));
        wave.With<CompleteShaderScript>(s => (s.animImage, s.staticImage) = (wave.Get<RawImage>()!, still.Get<RawImage>()!));
    }
}
