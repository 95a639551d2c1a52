namespace QuietPieces.Game.Gallery;

/// <summary>While a file is held over the window, the page dims a little and a frame says what happens to it.</summary>
internal sealed class PhotoDropFrame : Component
{
    private const string Path = "Prefab/UserOwnPic/PhotoDropFrame";
    private const float Seconds = 0.15f;
    private const float Inset = 28;
    private static PhotoDropFrame? _shown;

    static PhotoDropFrame() => Statics.OnReset(static () => _shown = null);

    public static void Show(bool on)
    {
        if (on == _shown.Alive()) return;
        if (on)
        {
            _shown = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(Path),
                MgrUI.instance.UIToast)!.Get<PhotoDropFrame>()!;
            _shown.Owner.Get<CanvasGroup>()!.FadeTo(1, Seconds);
            return;
        }

        var leaving = _shown!.Owner;
        _shown = null;
        leaving.Get<CanvasGroup>()!.FadeTo(0, Seconds).OnComplete(leaving.Destroy);
    }

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject(nameof(PhotoDropFrame)).Stretch().With<Canvas>(static c => c.Bleeds = true)
            .With<Image>(static i => (i.Color, i.Bleeds, i.RaycastTarget) = (Tokens.Dim, true, false))
            .With<CanvasGroup>(static g => (g.Alpha, g.TakesTouches) = (0, false));
        DashedFrame.Build(root.Child("Window").Stretch().With<WindowWide>().Child("Line").Stretch(Edges.All(Inset)), Color.White, Tokens.PopupCorner);
        var card = root.Child("Card").Size(760, 400).CardLook(Tokens.PopupCorner).LetsTouchesThrough();
        card.Child("Icon").Icon("ResArt/Image/Icons/trayArrow", 144, Tokens.Teal).At(Anchor.Top, 0, -76);
        card.Child("Text").Size(680, 100).At(Anchor.Bottom, 0, 60)
            .Text(QelLanguage.GetTextWithId(5002202, "Drop your photo here"), Tokens.SectionText, weight: 900).Fitted();
        return root.With<PhotoDropFrame>();
    }
}
