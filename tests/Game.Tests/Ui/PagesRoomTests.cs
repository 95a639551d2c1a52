using QuietPieces.Game.Workbench;

namespace QuietPieces.Game.Tests;

public sealed class PagesRoomTests : IDisposable
{
    private readonly HeadlessHost _game = new(new() { Start = static () => WorkbenchMenu.Open("Pages") });

    public PagesRoomTests() => _game.Run(1);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EscapeClosesPagesAndDialogsInTheirOrder()
    {
        void Click(string button)
        {
            _game.Click("**/" + button);
            _game.Run(1);
        }

        foreach (string button in new[] { "First page", "Second page", "Third page", "Ask" }) Click(button);
        Click("Button_2");
        Assert.Equal((4, 1), (MgrUI.instance.SlideCount, MgrUI.instance.PopCount));
        for (int left = 4; left > 0; left--)
        {
            _game.Key(Key.Escape);
            _game.Run(1);
            Assert.Equal((left, 0), (MgrUI.instance.SlideCount, MgrUI.instance.PopCount));
        }

        Click("Rooms");
        Assert.True(Hands.CanTouch("**/Rows/Viewport/Content/Pages"));
    }

    [Fact]
    public void TheFirstChoiceOfStarsCounts()
    {
        _game.Click("**/Stars");
        _game.Run(1);
        _game.Click("**/Star3");
        _game.Run(0.2f);
        _game.Click("**/Star5");
        _game.Run(1);
        Assert.Equal((3, 1), (QelRateAlertModel.GetStarCount(), MgrUI.instance.PopCount));
        Assert.Contains(QelAppLogUtil.Events, static e => e.Action == "Rate_alert_page_show_0" && Equals(e.Fields["feedback_page"], "1"));
        _game.Run(2);
        // What is missing?
        _game.Click("**/TitleBg/BtnBack");
        _game.Run(1);
        Assert.Equal(0, MgrUI.instance.PopCount);

        _game.Click("**/Stars");
        _game.Run(1);
        _game.Click("**/Star5");
        _game.Run(2);
        Assert.Equal((1, 1), (QelPreferences.GetInt(QelRateAlertModel.kIsCommented), MgrUI.instance.PopCount));
        // There is no store to go to.
        _game.Click("**/NextBtn");
        _game.Run(1.5f);
        Assert.Equal(0, MgrUI.instance.PopCount);
    }
}
