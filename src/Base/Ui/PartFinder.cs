namespace QuietPieces.Base.Ui;

/// <summary>Finds what must be there, and says what is missing where it isn't. For what may be missing there is Find.</summary>
public static class PartFinder
{
    /// <summary>What lies at this path below the object: a component, the rectangle or the object itself. Without a path it is a part of the object.</summary>
    public static T Part<T>(this SceneObject o, string path = "") where T : class
    {
        var at = path.Length == 0 ? o : o.Find(path);
        if (at is null) throw new InvalidOperationException($"{o.GetFullName()} has no \"{path}\"; {Nearest(o, path)}");
        object? part = typeof(T) == typeof(SceneObject) ? at : typeof(T) == typeof(RectTransform) ? at.Transform : at.Get<T>();
        return part as T ?? throw new InvalidOperationException($"{at.GetFullName()} has no {typeof(T).Name}");
    }

    public static T Part<T>(this Component component, string path = "") where T : class => component.Owner.Part<T>(path);

    /// <summary>How far the path leads, and where it could go on.</summary>
    private static string Nearest(SceneObject o, string path)
    {
        foreach (string name in path.Split('/'))
        {
            if (o.Find(name) is not { } next) break;
            o = next;
        }

        return o.Children.Count == 0 ? $"{o.Name} is empty" : $"in {o.Name} lie {string.Join(", ", o.Children.Select(child => child.Name))}";
    }
}
