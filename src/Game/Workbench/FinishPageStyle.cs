namespace QuietPieces.Game.Workbench;

/// <summary>Records how a finish page is laid out. It records nothing yet.</summary>
public static class FinishPageStyle
{
    public static void SetFinishType(int popupType, int pageId) { }
}
