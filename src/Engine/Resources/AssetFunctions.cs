using System.Reflection;

namespace QuietPieces.Engine;

/// <summary>The functions marked [Asset], by path. Found once, at the first question.</summary>
internal static class AssetFunctions
{
    private static readonly Lazy<Dictionary<string, List<MethodInfo>>> ByPath = new(Find);

    /// <summary>Begins the search on a worker, so that the first load needn't wait for it. An assembly that wasn't used yet isn't loaded, so the host names the game's here.</summary>
    public static void Prepare(Assembly game)
    {
        _ = game;
        Task.Run(static () => ByPath.Value);
    }

    public static IReadOnlyList<MethodInfo> At(string path) => ByPath.Value.TryGetValue(path, out var found) ? found : [];

    public static IEnumerable<string> Below(string folder) => ByPath.Value.Keys.Where(path => path.StartsWith(folder, StringComparison.Ordinal));

    private static Dictionary<string, List<MethodInfo>> Find()
    {
        var found = new Dictionary<string, List<MethodInfo>>();
        foreach (var assembly in BuiltOnEngine())
        {
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsEnum || type.IsInterface || type.ContainsGenericParameters) continue;
                foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                {
                    if (method.ReturnType == typeof(void) || !method.IsDefined(typeof(AssetAttribute), false)) continue;
                    if (method.GetParameters().Length > 0) throw new InvalidOperationException($"{type.Name}.{method.Name} makes an asset, so it takes no parameters");
                    foreach (var asset in method.GetCustomAttributes<AssetAttribute>()) Add(found, Assets.Key(asset.Path) ?? asset.Path, method);
                }
            }
        }

        return found;
    }

    /// <summary>The engine, whatever uses it, and what that refers to: an assembly that wasn't used yet isn't loaded, but its assets count.</summary>
    private static HashSet<Assembly> BuiltOnEngine()
    {
        var engine = typeof(AssetFunctions).Assembly;
        var found = new HashSet<Assembly> { engine };
        var open = new Queue<Assembly>(AppDomain.CurrentDomain.GetAssemblies());
        while (open.TryDequeue(out var assembly))
        {
            var references = assembly.GetReferencedAssemblies();
            if (!references.Any(a => a.Name == engine.GetName().Name) || !found.Add(assembly)) continue;
            foreach (var reference in references) open.Enqueue(Assembly.Load(reference));
        }

        return found;
    }

    private static void Add(Dictionary<string, List<MethodInfo>> found, string path, MethodInfo method)
    {
        if (!found.TryGetValue(path, out var here)) found[path] = here = [];
        if (here.FirstOrDefault(m => m.ReturnType == method.ReturnType) is { } other)
        {
            throw new InvalidOperationException($"Two assets of one path, \"{path}\": {other.DeclaringType!.Name}.{other.Name} and {method.DeclaringType!.Name}.{method.Name}");
        }

        here.Add(method);
    }
}
