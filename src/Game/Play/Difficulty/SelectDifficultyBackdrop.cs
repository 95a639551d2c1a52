namespace QuietPieces.Game.Play;

/// <summary>The page below, as it was when this one was opened. It stays in its place while the page rises over it, and darkens on the way.</summary>
public sealed class SelectDifficultyBackdrop : Component
{
    [Setting] public RectTransform holder = null!;
    [Setting] public Image picture = null!;
    [Setting] public Image dim = null!;

    /// <summary>The picture lies exactly on what it shows, also beside the canvas.</summary>
    public void TakePicture()
    {
        var window = Offscreen.Window();
        picture.Sprite = new Sprite(window);
        picture.Transform.SizeDelta = new Vector2(window.Width, window.Height) / MathF.Min(window.Width / _Global.CanvasWidth, window.Height / _Global.CanvasHeight);
    }

    protected override void OnLateFrame()
    {
        float y = Transform.LocalPosition.Y;
        holder.AnchoredPosition = new Vector2(0, -y);
        dim.SetAlpha(Tokens.Dim.A * (1 - Math.Clamp(MathF.Abs(y) / _Global.CanvasHeight, 0, 1)));
    }

    protected override void OnDestroy()
    {
        var texture = picture.Sprite?.Texture;
        picture.Sprite = null;
        texture?.Dispose();
    }
}
