namespace QuietPieces.Engine;

/// <summary>The one scene: a list of root objects, drawn in their order.</summary>
public static class Scene
{
    static Scene() => Statics.OnReset(Clear);

    public static IReadOnlyList<SceneObject> Roots => RootList;

    internal static List<SceneObject> RootList { get; } = [];

    /// <summary>"Root/B/C", inactive ones too.</summary>
    public static SceneObject? Find(string path)
    {
        int slash = path.IndexOf('/');
        string name = slash < 0 ? path : path[..slash];
        foreach (var root in RootList)
        {
            if (root.IsDestroyed || root.Name != name) continue;
            var found = slash < 0 ? root : root.Find(path.AsSpan(slash + 1));
            if (found is not null) return found;
        }

        return null;
    }

    /// <summary>The first component of this kind on an active object.</summary>
    public static T? FindComponent<T>() where T : class
    {
        foreach (var root in RootList)
        {
            if (FindActive<T>(root) is { } found) return found;
        }

        return null;
    }

    internal static void AddRoot(SceneObject o)
    {
        RootList.Add(o);
        Changes.MarkOrder(o);
    }

    internal static void RemoveRoot(SceneObject o) => RootList.Remove(o);

    private static T? FindActive<T>(SceneObject o) where T : class
    {
        if (!o.ActiveInScene) return null;
        if (o.Get<T>() is { } found) return found;
        foreach (var child in o.Children)
        {
            if (FindActive<T>(child) is { } below) return below;
        }

        return null;
    }

    /// <summary>As when a process ends: no component is told, or what it did now would reach into the next run.</summary>
    private static void Clear()
    {
        foreach (var root in RootList) root.Vanish();
        RootList.Clear();
    }
}
