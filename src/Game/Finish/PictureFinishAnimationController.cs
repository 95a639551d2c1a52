namespace QuietPieces.Game.Finish;

/// <summary>What happens around a picture that was just finished. Its background doesn't change.</summary>
public sealed class PictureFinishAnimationController : Component
{
    public void PlayBackgroundFadeAnimation(Image? background, bool show) { }
}
