namespace QuietPieces.Game.Home;

/// <summary>The home of this game. The story will find its entrance here.</summary>
public sealed class JigsawHome : CanvasMain
{
    /// <summary>The story never comes first by itself.</summary>
    public override void SetActiveBottomMenu()
    {
        var tabs = TabBar.ItemList;
        SetBottomBtnActive(tabs[tabs[0].TabType == TabType.Story && tabs.Count > 1 ? 1 : 0].TabType, isPlayAudio: true);
    }
}
