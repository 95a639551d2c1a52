namespace QuietPieces.Game.Play;

/// <summary>The page below, as it was when this one was opened. It stays in its place while the page rises over it, and darkens on the way.</summary>
public sealed class SelectDifficultyBackdrop : Component
{
    [Setting] public RectTransform holder = null!;
    [Setting] public WindowPicture picture = null!;
    [Setting] public Image dim = null!;

    public void TakePicture()
    {
        PressLook.LetGo();
        picture.Take();
    }

    protected override void OnLateFrame()
    {
        float y = Transform.LocalPosition.Y;
        holder.AnchoredPosition = new Vector2(0, -y);
        dim.SetAlpha(Tokens.Dim.A * (1 - Math.Clamp(MathF.Abs(y) / _Global.CanvasHeight, 0, 1)));
    }
}
