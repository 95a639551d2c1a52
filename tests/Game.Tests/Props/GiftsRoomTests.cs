namespace QuietPieces.Game.Tests;

public class GiftsRoomTests
{
    /// <summary>Each gift opens, lets itself be declined or taken, and leaves nothing behind. All settings on the way ship.</summary>
    [Fact]
    public void EveryGiftOpensAndGoes()
    {
        using var played = new PlayedGame();
        var game = played.Host;
        int errors = 0;
        void Count(LogEntry e) => errors += e.Kind == LogKind.Error ? 1 : 0;
        Log.Received += Count;
        string[] ways = ["/ClaimButton", "/ClaimDoubleButton", "/Cancel", "/Close", "/PopupPanel/Cancel", "/FloatPropButton"];
        foreach (var (name, open) in GiftsRoom.Doors())
        {
            open();
            game.Run(3.6f);
            if (name.StartsWith("Toast", StringComparison.Ordinal)) continue;
            string way = ways.Select(static way => "**" + way).FirstOrDefault(Hands.CanTouch) ?? throw new InvalidOperationException(name + " has no way out");
            game.Click(way);
            game.Run(6);
            game.Key(Key.Escape);
            game.Run(2);
            Assert.Equal((name, 0), (name, MgrUI.instance.PopCount));
        }

        Log.Received -= Count;
        Assert.Equal(0, errors);
        Assert.Equal([], QelXMaster.GetReportedKeyList().Except([ShippedTablesTests.WithoutRow]));
    }
}
