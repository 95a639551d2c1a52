namespace QuietPieces.Game.Gallery;

/// <summary>The player's own puzzles. Still empty.</summary>
public sealed class PageMyArt : TabPageBase
{
    public override ScrollRectFaster? GetScrollRectFaster() => null;

    public override PageSourceType GetPageSourceType() => PageSourceType.MyArt;

    public override IconSlidData? GetIconSlidData() => null;

    [Asset("Prefab/uGUI/PageMyArt/PageMyArt")]
    private static SceneObject Template() => new SceneObject("PageMyArt").Stretch();
}
