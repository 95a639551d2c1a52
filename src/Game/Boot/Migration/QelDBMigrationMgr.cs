using SQLite;

namespace QuietPieces.Game.Boot;

/// <summary>A change of the user database that is made once. Its action answers whether it is done.</summary>
public sealed record QelDBMigrationHandler(string Name, int Version, Func<SQLiteConnection, bool>? Action);

[Table("migration_table")]
public sealed class QelDBMigrationModel
{
    public long Version { get; set; }
}

/// <summary>Brings the user database up to date, step by step. The database itself remembers which steps it has seen.</summary>
public sealed class QelDBMigrationMgr : IDisposable
{
    private const string Tag = "QelDBMigrationMgr ";
    private readonly SQLiteConnection _connection;
    private readonly List<QelDBMigrationHandler> _handlers = [];

    public QelDBMigrationMgr(string path)
    {
        if (!File.Exists(path)) throw new FileNotFoundException("can not migration", path);
        _connection = new SQLiteConnection(path) { BusyTimeout = TimeSpan.FromSeconds(2) };
        _connection.CreateTable<QelDBMigrationModel>();
    }

    public void AddQelDBMigrationHandlers(IEnumerable<QelDBMigrationHandler> handlers) => _handlers.AddRange(handlers);

    public List<QelDBMigrationHandler> PendingHandlers()
    {
        long current = _connection.Table<QelDBMigrationModel>().OrderByDescending(static row => row.Version).FirstOrDefault()?.Version ?? 0;
        return [.. _handlers.Where(handler => handler.Version > current).OrderBy(static handler => handler.Version)];
    }

    /// <summary>Stops at the first step that fails: it and all later ones come again at the next start. Answers the last one that was made, or 0.</summary>
    public long MigrationToVersion(long target)
    {
        long last = 0;
        foreach (var handler in PendingHandlers())
        {
            if (handler.Action is not { } action || handler.Version > target) break;
            Log.Info($"{Tag} migrateVersion: {handler.Version}, name: {handler.Name} -- begin");
            bool done = action(_connection);
            Log.Info($"{Tag} migrateVersion: {handler.Version}, name: {handler.Name} -- end succ: {done}");
            if (!done || !InsertIntoMigrationTable(handler.Version)) break;
            last = handler.Version;
        }

        return last;
    }

    public bool InsertIntoMigrationTable(long version) => _connection.Insert(new QelDBMigrationModel { Version = version }) == 1;

    public void Dispose() => _connection.Dispose();
}
