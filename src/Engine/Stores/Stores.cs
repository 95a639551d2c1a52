namespace QuietPieces.Engine;

/// <summary>Two stores, two files. They never share a key by accident.</summary>
public static class Stores
{
    private static KeyValueStore? _player;
    private static KeyValueStore? _engine;

    static Stores() => Statics.OnReset(() => _player = _engine = null);

    public static KeyValueStore Player => _player ??= Open("player.values");

    public static KeyValueStore Engine => _engine ??= Open("engine.values");

    private static KeyValueStore Open(string name) => KeyValueStore.Open(Path.Combine(Platform.Shell.DataFolder, name));
}
