namespace QuietPieces.Game.Tests;

public sealed class NoRoomTests
{
    /// <summary>
    /// As on a full disk, the database finds no room for what it needs beside it: not even for its folder at a first start. The game says so and
    /// is played all the same. With room again before its end, nothing is lost.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGameThatCantSaveIsPlayedAllTheSame(bool hasPlayed)
    {
        // Links that lead to no folder and no file stand in for the full disk.
        if (OperatingSystem.IsWindows()) return;
        string folder = Directory.CreateTempSubdirectory("quiet-pieces-test").FullName, inTheWay = Path.Combine(folder, "files", "Databases");
        string before = "";
        if (hasPlayed)
        {
            using var first = new PlayedGame(folder);
            Play(first, 5);
            (before, inTheWay) = (" 1005", Path.Combine(inTheWay, "UserDatabase.db-shm"));
        }

        Directory.CreateDirectory(Path.GetDirectoryName(inTheWay)!);
        File.CreateSymbolicLink(inTheWay, "/dev/full");
        using (var game = new PlayedGame(folder))
        {
            game.Host.RunUntil(static () => MgrUI.instance.PopCount == 1);
            Assert.IsType<PopupAlertTip>(MgrUI.instance.GetTopPopup());
            game.Host.Key(Key.Escape);
            game.Host.RunUntil(static () => MgrUI.instance.PopCount == 0);
            Play(game, 6);
            Assert.Equal("1006" + before, PicturesGame.List(MyArtTagVm.TagEnum.InProgress));
            File.Delete(inTheWay);
        }

        using (new PlayedGame(folder)) Assert.Equal("1006" + before, PicturesGame.List(MyArtTagVm.TagEnum.InProgress));
        Directory.Delete(folder, recursive: true);
    }

    private static void Play(PlayedGame game, int picture)
    {
        PlayedGame.NoGiftsToday();
        game.Open(PicturesGame.Picture(picture), JigsawDifficulty.Count36);
        game.Place([0, 1, 2]);
        game.Host.Run(1);
        game.Leave();
    }
}
