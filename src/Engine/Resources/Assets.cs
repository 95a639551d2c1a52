using System.Reflection;

namespace QuietPieces.Engine;

/// <summary>The function that makes the asset of this path. One function may carry several.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class AssetAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}

/// <summary>What ships with the game, by path: a file below the folder, or a function marked [Asset]. Case doesn't matter.</summary>
public static class Assets
{
    private static readonly Lock Gate = new();
    private static readonly Dictionary<(Type, string), object> Cache = [];
    private static readonly Dictionary<(Type, string), WeakReference<object>> Released = [];
    private static readonly Dictionary<MethodInfo, object?> Made = [];
    private static readonly HashSet<string> Missed = [];
    private static Dictionary<string, List<string>>? _files;

    static Assets() => Statics.OnReset(Reset);

    /// <summary>Holds everything that ships: the nearest folder "assets" beside the program or above it.</summary>
    public static string Folder { get; } = FindFolder();

    /// <summary>What isn't there is null, and an error that is told once: a misspelt path would be an empty place on the screen.</summary>
    public static T? Load<T>(string path) where T : class => Find<T>(path) ?? Miss<T>(path);

    /// <summary>For what needn't be there.</summary>
    public static T? Find<T>(string path) where T : class =>
        Key(path) is { } key ? Cached<T>(key) ?? Keep<T>(key, FromFunction(typeof(T), key) ?? FromFile(typeof(T), key)) : null;

    /// <summary>Everything of this type below a folder, ordered by path.</summary>
    public static T[] LoadAll<T>(string folder) where T : class
    {
        if (Key(folder) is not { } key) return [];
        string below = key.Length == 0 ? "" : key + "/";
        var paths = Files().Keys.Where(path => path.StartsWith(below, StringComparison.Ordinal)).Concat(AssetFunctions.Below(below));
        return [.. paths.Distinct().Order(StringComparer.Ordinal).Select(Find<T>).OfType<T>()];
    }

    /// <summary>Files are read off the main thread; functions run on it.</summary>
    public static AssetRequest<T> LoadAsync<T>(string path) where T : class
    {
        var request = new AssetRequest<T>();
        LoadInto(request, path).Forget();
        return request;
    }

    /// <summary>A file as it lies, such as an archive.</summary>
    public static Stream? Open(string file)
    {
        if (Key(file) is null) return null;
        string at = Path.Combine(Folder, file);
        return File.Exists(at) ? File.OpenRead(at) : null;
    }

    /// <summary>The next load reads it anew; those who hold it go on using it.</summary>
    public static void Forget(EngineObject asset)
    {
        lock (Gate)
        {
            foreach (var key in Cache.Where(c => ReferenceEquals(c.Value, asset)).Select(c => c.Key).ToArray()) Cache.Remove(key);
            foreach (var key in Released.Where(c => c.Value.TryGetTarget(out object? held) && ReferenceEquals(held, asset)).Select(c => c.Key).ToArray()) Released.Remove(key);
            foreach (var key in Made.Where(c => ReferenceEquals(c.Value, asset)).Select(c => c.Key).ToArray()) Made.Remove(key);
        }
    }

    /// <summary>Lets go of what isn't held elsewhere; the rest stays shared.</summary>
    public static void ForgetUnused()
    {
        lock (Gate)
        {
            foreach (var (key, asset) in Cache) Released[key] = new WeakReference<object>(asset);
            Cache.Clear();
            foreach (var key in Made.Where(m => m.Value is not SceneObject).Select(m => m.Key).ToArray()) Made.Remove(key);
        }
    }

    /// <summary>Lower case without an extension's say; null for what leads out of the folder.</summary>
    internal static string? Key(string path)
    {
        if (string.IsNullOrEmpty(path) || Path.IsPathRooted(path) || path.Contains('\\') || path.Contains(':')) return null;
        return path.Split('/').Contains("..") ? null : path.Trim('/').ToLowerInvariant();
    }

    private static T? Miss<T>(string path) where T : class
    {
        lock (Gate)
        {
            if (path.Length == 0 || !Missed.Add(path)) return null;
        }

        Log.Exception(new FileNotFoundException($"There is no {typeof(T).Name} \"{path}\""));
        return null;
    }

    private static T? Cached<T>(string key) where T : class
    {
        lock (Gate)
        {
            if (Cache.TryGetValue((typeof(T), key), out object? asset) && asset.Alive()) return (T)asset;
            if (!Released.Remove((typeof(T), key), out var weak) || !weak.TryGetTarget(out object? held) || !held.Alive()) return null;
            Cache[(typeof(T), key)] = held;
            return (T)held;
        }
    }

    private static T? Keep<T>(string key, object? asset) where T : class
    {
        if (asset is not T found) return null;
        lock (Gate) Cache[(typeof(T), key)] = found;
        return found;
    }

    private static async Task LoadInto<T>(AssetRequest<T> request, string path) where T : class
    {
        T? asset = null;
        try
        {
            if (Key(path) is { } key)
            {
                asset = Cached<T>(key) ?? Keep<T>(key, FromFunction(typeof(T), key));
                asset ??= Cached<T>(key) ?? Keep<T>(key, await Background.Run(() => FromFile(typeof(T), key)));
            }
        }
        finally
        {
            request.Finish(asset ?? Miss<T>(path));
        }
    }

    private static object? FromFunction(Type type, string key)
    {
        foreach (var method in AssetFunctions.At(key))
        {
            bool component = typeof(Component).IsAssignableFrom(type) || type.IsInterface;
            if (method.ReturnType == typeof(SceneObject) && component)
            {
                if (Make(method) is SceneObject root && root.Components.FirstOrDefault(type.IsInstanceOfType) is { } found) return found;
            }
            else if (type.IsAssignableFrom(method.ReturnType))
            {
                return Make(method);
            }
        }

        return null;
    }

    private static object? Make(MethodInfo method)
    {
        lock (Gate)
        {
            if (Made.TryGetValue(method, out object? asset) && (asset is null || asset.Alive())) return asset;
        }

        object? made = null;
        try
        {
            // Also for a record that only holds a template: otherwise that template would stand on the screen.
            made = SceneObject.BuildTemplate(() => method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null));
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }

        lock (Gate) Made[method] = made;
        return made;
    }

    private static object? FromFile(Type type, string key)
    {
        if (!Files().TryGetValue(key, out var files)) return null;
        string? file = files.FirstOrDefault(f => AssetReader.Fits(type, Path.GetExtension(f)));
        if (file is null) return null;
        try
        {
            string? List() => files.FirstOrDefault(f => f.EndsWith(".json", StringComparison.OrdinalIgnoreCase)) is { } list ? File.ReadAllText(list) : null;
            return AssetReader.Read(type, File.ReadAllBytes(file), Path.GetFileNameWithoutExtension(file), Path.GetExtension(file), List);
        }
        catch (IOException e)
        {
            Log.Error($"{file} can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Those of each path: a picture and its list have one name.</summary>
    internal static Dictionary<string, List<string>> Files()
    {
        if (Volatile.Read(ref _files) is { } known) return known;
        var files = new Dictionary<string, List<string>>();
        if (Directory.Exists(Folder))
        {
            foreach (string file in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            {
                string path = Path.GetRelativePath(Folder, file).Replace('\\', '/').ToLowerInvariant();
                string key = Path.HasExtension(path) ? path[..^Path.GetExtension(path).Length] : path;
                if (!files.TryGetValue(key, out var here)) files[key] = here = [];
                here.Add(file);
            }
        }

        Volatile.Write(ref _files, files);
        return files;
    }

    private static string FindFolder()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            string here = Path.Combine(at.FullName, "assets");
            if (Directory.Exists(here)) return here;
        }

        return Path.Combine(AppContext.BaseDirectory, "assets");
    }

    private static void Reset()
    {
        lock (Gate)
        {
            Cache.Clear();
            Released.Clear();
            Made.Clear();
            Missed.Clear();
        }
    }
}

public sealed class AssetRequest<T> : Wait where T : class
{
    private bool _done;

    public override bool Done => _done;

    /// <summary>Null while it loads, and where there is none.</summary>
    public T? Asset { get; private set; }

    public float Progress => _done ? 1 : 0;

    internal void Finish(T? asset)
    {
        Asset = asset;
        _done = true;
    }
}
