namespace QuietPieces.Game.Tests;

public class StockTests
{
    /// <summary>A count that is missing, or 0 without a hint ever used, comes from a start that was cut short.</summary>
    [Theory]
    [InlineData(null, 0, 10)]
    [InlineData(0, 0, 10)]
    [InlineData(0, 4, 0)]
    [InlineData(2, 0, 2)]
    public void WhoClosedTheGameDuringItsFirstSplashHasHints(int? count, int used, int expected)
    {
        using var game = new PicturesGame();
        QelPreferences.SetInt("AccountSystem: _Migtate_UsedPropCountKey", used);
        QelPreferences.DeleteKey("AccountSystem: _Migtate_PropCountKey");
        if (count is { } there) QelPreferences.SetInt("AccountSystem: _Migtate_PropCountKey", there);
        AccountSystemManager.Instance.Init();
        Assert.Equal(expected, AccountSystemManager.Instance.GetUserProfileIntValue("props_count"));
    }
}
