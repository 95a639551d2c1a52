namespace QuietPieces.Game.Play;

// What only a puzzle of the story has: a drawing below its pieces, and a way back into its scene.
public sealed partial class JigsawSlide
{
    private const float HandOverSeconds = 0.2f;

    /// <summary>The scene shows the finished picture: there is nothing left to leave.</summary>
    private bool _isPictureTaken;

    private SceneObject Board => panel.Find("panelBg/Nodes/PenPanel/bg")!;

    /// <summary>Its pieces are laid on a drawing of what they will be.</summary>
    private void ShowSketch()
    {
        if (!IsRescueGameModel || _resource?.Sketch is not { } sketch) return;
        Board.Get<Image>()!.Color = FinishedPicture.Paper;
        var ground = Board.Find("OriginalImage")!.Get<RawImage>()!;
        (ground.Texture, ground.Color) = (sketch, Color.White);
    }

    /// <summary>The picture alone stays.</summary>
    private void ClearTable(float seconds)
    {
        var tray = _penHolder.Owner.Get<CanvasGroup>()!;
        tray.TakesTouches = false;
        tray.FadeTo(0, seconds);
        if (_corners?.Panel is not { } buttons) return;
        var group = buttons.Owner.Add<CanvasGroup>();
        group.TakesTouches = false;
        group.FadeTo(0, seconds);
    }

    private void BackToScene()
    {
        if (DataManager.Instance.CurrentSceneView is SceneView scene && _resource?.DisplayTexture is { } picture)
        {
            var place = StoryUtils.GetScreenRect(Board.Transform);
            var dark = panel.Find("bg")!.Get<Image>()!;
            scene.TakePicture(picture, place, Frame / 2 * place.Width / Board.Transform.Rect.Width, dark.Color.A);
            (_isPictureTaken, _resource.IsTextureKept) = (true, true);
            dark.SetAlpha(0);
            // Only the pieces stay a moment, over the same picture: the last traces of their cuts fade.
            foreach (var ground in Board.Children) ground.Active = ground.Name is "finished" or "pieces";
            Board.Get<Image>()!.Enabled = false;
            panel.Get<CanvasGroup>()!.FadeTo(0, HandOverSeconds);
        }

        MgrUI.instance.Pop(this, null);
    }
}
