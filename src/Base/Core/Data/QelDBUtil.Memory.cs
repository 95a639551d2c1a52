using SQLite;

namespace QuietPieces.Base.Core;

// Where a database can't be written, such as on a full disk, the session goes on with a copy in memory.
public static partial class QelDBUtil
{
    /// <summary>Why the player's database lives in memory. Null while it lies on the disk, as it should.</summary>
    public static Exception? NotKept { get; private set; }

    /// <summary>With all that the file holds. Fails where that can't even be read.</summary>
    public static void GoOnInMemory(Exception why)
    {
        lock (LockObj)
        {
            Close(UserDbName);
            var memory = Open(":memory:");
            string path = PlaceOf(UserDbName) + (IsLost() ? Copy : "");
            if (File.Exists(path))
            {
                using var file = Open(path);
                // Must come first: readers that share a file need another one beside it, and there is no room.
                file.ExecuteScalar<string>("PRAGMA locking_mode = EXCLUSIVE");
                CopyAll(file, memory);
            }

            (DbDictionary[UserDbName], NotKept) = (memory, why);
            Stores.Player.Waits = true;
        }
    }

    /// <summary>There may be room by now. All of it arrives, or the file stays as it is.</summary>
    private static bool BringToDisk()
    {
        if (NotKept is null) return true;
        try
        {
            using var file = Open(GetDbFullPath(UserDbName));
            CopyAll(DbDictionary[UserDbName], file);
            Stores.Player.Waits = false;
            return true;
        }
        catch (Exception e) when (e is SQLiteException or IOException or UnauthorizedAccessException)
        {
            QelLog.LogWarning($"What was played isn't kept: {e.Message}");
            return false;
        }
    }

    private static void CopyAll(SQLiteConnection from, SQLiteConnection to)
    {
        var copying = SQLite3.BackupInit(to.Handle, "main", from.Handle, "main");
        SQLite3.BackupStep(copying, -1);
        var result = SQLite3.BackupFinish(copying);
        if (result != SQLite3.Result.OK) throw SQLiteException.New(result, SQLite3.GetErrmsg(to.Handle));
    }
}
