namespace QuietPieces.Engine;

/// <summary>
/// Two stores, two files. They never share a key by accident. Also tells those who keep files of their own when the game ends.
/// </summary>
public static class Stores
{
    private static KeyValueStore? _player;
    private static KeyValueStore? _engine;

    static Stores() => Statics.OnReset(() =>
    {
        _player = _engine = null;
        (Closing, Failed) = (null, null);
    });

    /// <summary>The very last call of a game that ends: nothing else is written any more.</summary>
    public static event Action? Closing;

    /// <summary>A value can't be kept. Any thread; once, until writing works again.</summary>
    public static event Action<Exception>? Failed;

    public static KeyValueStore Player => _player ??= Open("player.values");

    public static KeyValueStore Engine => _engine ??= Open("engine.values");

    internal static void Close()
    {
        foreach (var handler in Closing?.GetInvocationList() ?? [])
        {
            try
            {
                ((Action)handler)();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }

        KeyValueStore.KeepCopies();
    }

    /// <summary>False: there is no listener.</summary>
    internal static bool TellFailed(Exception e)
    {
        if (Failed is not { } heard) return false;
        heard(e);
        return true;
    }

    private static KeyValueStore Open(string name) => KeyValueStore.Open(Path.Combine(Platform.Shell.DataFolder, name));
}
