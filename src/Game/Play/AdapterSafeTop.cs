namespace QuietPieces.Game.Play;

/// <summary>A button of the play page's bar.</summary>
public static class AdapterSafeTop
{
    public static void SetBtnDown(JigsawFiltrateBtn? button, bool down) { }
}
