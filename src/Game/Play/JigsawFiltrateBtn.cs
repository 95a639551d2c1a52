namespace QuietPieces.Game.Play;

/// <summary>Shows only the border pieces in the tray.</summary>
public sealed class JigsawFiltrateBtn : Component
{
    public static bool GetBorderStatus() => false;
}
