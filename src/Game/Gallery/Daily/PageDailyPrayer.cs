namespace QuietPieces.Game.Gallery;

/// <summary>The tab of the prayer calendar.</summary>
public sealed class PageDailyPrayer : TabPageBase
{
    public override ScrollRectFaster? GetScrollRectFaster() => null;

    public override PageSourceType GetPageSourceType() => PageSourceType.DailyPrayer;

    public override IconSlidData? GetIconSlidData() => null;
}
