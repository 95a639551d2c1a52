using SQLite;

namespace QuietPieces.Game.Tests;

public sealed class DatabaseTests
{
    /// <summary>As on a disk that is full for a while, or while a program copies the file: the puzzle opens, and is in the list when the game starts again.</summary>
    [Fact]
    public void APuzzleThatBeginsWhileNothingCanBeWrittenIsKeptLater()
    {
        string folder = Directory.CreateTempSubdirectory("quiet-pieces-test").FullName;
        using (var game = new PlayedGame(folder))
        {
            PlayedGame.NoGiftsToday();
            QelDBUtil.GetSqLiteConnection().BusyTimeout = TimeSpan.Zero;
            using (var other = new SQLiteConnection(QelDBUtil.GetDbFullPath(QelDBUtil.UserDbName)))
            {
                other.Execute("begin immediate");
                PictureItemActions.PushToPaint(Chosen(5));
                game.Host.RunUntil(static () => MgrUI.instance.CurTopSlide is JigsawSlide, 20);
                game.Host.Run(1);
                // The game says that it can't save.
                game.Host.Key(Key.Escape);
                game.Host.Run(1);
            }

            game.Place([0, 1, 2]);
            game.Host.Run(1);
            game.Leave();
        }

        using (new PlayedGame(folder)) Assert.Equal("1005", PicturesGame.List(MyArtTagVm.TagEnum.InProgress));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The list of repairs is in the database, the player's pieces aren't.</summary>
    [Fact]
    public void WhatIsPaidForARepairThatCantBeWrittenIsNotGone()
    {
        string folder = Directory.CreateTempSubdirectory("quiet-pieces-test").FullName;
        var game = new PlayedGame(folder);
        int stars = StarDataControl.GetStarCount();
        QelDBUtil.GetSqLiteConnection().BusyTimeout = TimeSpan.Zero;
        using (var other = new SQLiteConnection(QelDBUtil.GetDbFullPath(QelDBUtil.UserDbName)))
        {
            other.Execute("begin immediate");
            First().Unlock();
            StarDataControl.UpdateStarCount(-stars);
            game.Dispose();
        }

        using (new PlayedGame(folder)) Assert.Equal((stars, false), (StarDataControl.GetStarCount(), First().HasUnlocked));
        Directory.Delete(folder, recursive: true);

        static SceneActionData First() => DataManager.Instance.GetSceneMetaBySceneID(DataManager.DefaultSceneID)!.Components[0];
    }

    /// <summary>The rows are fine until they are committed, as on a full disk.</summary>
    [Fact]
    public void WhatCantBeCommittedTakesNothingElseAlong()
    {
        using var game = new PicturesGame();
        var database = QelDBUtil.GetSqLiteConnection();
        database.Execute("pragma foreign_keys = on");
        database.Execute("create table Row (Id integer primary key, Of integer references Row (Id) deferrable initially deferred)");
        Assert.Equal(-1, QelDBUtil.InsertOrReplaceList(new[] { new Row { Id = 1, Of = 7 } }, database));
        Assert.Equal(1, QelDBUtil.InsertOrReplace(new Row { Id = 2, Of = 2 }, database));
        QelDBUtil.Close(QelDBUtil.UserDbName);
        Assert.Equal([2], QelDBUtil.GetSqLiteConnection().Table<Row>().Select(static row => row.Id));
    }

    private static JigsawPictureMeta Chosen(int picture)
    {
        var record = new JigsawPictureMeta(PicturesGame.Picture(picture), new ItemSource(PageSourceType.Today));
        record.SetPictureDifficulty((int)JigsawDifficulty.Count36);
        return record;
    }

    private sealed class Row
    {
        [PrimaryKey] public int Id { get; set; }

        public int Of { get; set; }
    }
}
