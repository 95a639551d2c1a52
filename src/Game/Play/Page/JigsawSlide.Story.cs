namespace QuietPieces.Game.Play;

// What only a puzzle of the story has.
public sealed partial class JigsawSlide
{
    private static readonly Color Paper = Color.Parse("#EEE7DA");

    /// <summary>Its pieces are laid on a drawing of what they will be.</summary>
    private void ShowSketch()
    {
        if (!IsRescueGameModel || _resource?.Sketch is not { } sketch) return;
        var board = panel.Find("panelBg/Nodes/PenPanel/bg")!;
        board.Get<Image>()!.Color = Paper;
        var ground = board.Find("OriginalImage")!.Get<RawImage>()!;
        (ground.Texture, ground.Color) = (sketch, Color.White);
    }
}
