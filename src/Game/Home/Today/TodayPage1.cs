namespace QuietPieces.Game.Home;

/// <summary>The wall of pictures.</summary>
public sealed class TodayPage1 : TabPageBase
{
    public override ScrollRectFaster? GetScrollRectFaster() => null;

    public override PageSourceType GetPageSourceType() => PageSourceType.Today;

    public override IconSlidData? GetIconSlidData() => null;
}
