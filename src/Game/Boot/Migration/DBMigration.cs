using SQLite;

namespace QuietPieces.Game.Boot;

/// <summary>The steps that the user database has gone through.</summary>
public static class DBMigration
{
    private const string OldMyArt = "GFPNGAFAILE";

    /// <summary>Pictures learn from the folders on the disk which rendition the player has.</summary>
    public static QelDBMigrationHandler MigrationHandler001() => new("UpdateToVer1", 1, static connection =>
    {
        string root = Path.Combine(QelFileUtil.RootPersistentDataPath(), "PictureData");
        if (!Directory.Exists(root)) return true;
        var known = connection.Table<PictureUserMeta>().ToList().DistinctBy(static row => row.Id).ToDictionary(static row => row.Id);
        var changed = new List<PictureUserMeta>();
        foreach (string folder in Directory.GetDirectories(root))
        {
            if (!known.TryGetValue(Path.GetFileName(folder), out var row) || Directory.GetDirectories(folder) is not [var rendition, ..]) continue;
            row.PicDir = Path.GetFileName(rendition);
            changed.Add(row);
        }

        return changed.Count == 0 || QelDBUtil.InsertOrReplaceList(changed, connection) == changed.Count;
    });

    /// <summary>My Puzzles once lay in a table of another name.</summary>
    public static QelDBMigrationHandler MigrationHandler002() => new("MyArtFix", 2, static connection =>
    {
        if (connection.ExecuteScalar<int>("SELECT count(*) FROM sqlite_master WHERE type='table' AND name=?", OldMyArt) == 0) return true;
        var moved = Rows(connection, $"SELECT * FROM '{OldMyArt}'").TakeWhile(static row => row.Length >= 2).Select(static row => new QelMyArtModel { ObjectId = row[0], UpdateDate = row[1] }).ToList();
        QelDBUtil.InsertOrReplaceList(moved, connection);
        connection.Execute($"DROP TABLE IF EXISTS '{OldMyArt}'");
        return true;
    });

    /// <summary>As text, whatever the columns are called.</summary>
    private static IEnumerable<string[]> Rows(SQLiteConnection connection, string sql)
    {
        var statement = SQLite3.Prepare2(connection.Handle, sql);
        try
        {
            while (SQLite3.Step(statement) == SQLite3.Result.Row)
            {
                yield return [.. Enumerable.Range(0, SQLite3.ColumnCount(statement)).Select(column => SQLite3.ColumnString(statement, column) ?? "")];
            }
        }
        finally
        {
            SQLite3.Finalize(statement);
        }
    }
}
