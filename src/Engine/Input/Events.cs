namespace QuietPieces.Engine;

/// <summary>An event goes to the nearest object, from the hit upwards, that has a component for it; all such components get it.</summary>
internal static class Events
{
    private static readonly Stack<List<Component>> Lists = [];

    public static SceneObject? Find<T>(SceneObject? from) where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
        {
            foreach (var component in at.ComponentList)
            {
                if (component is T && component.Live) return at;
            }
        }

        return null;
    }

    public static SceneObject? FindHover(SceneObject? from)
    {
        for (var at = from; at is not null; at = at.Parent)
        {
            foreach (var component in at.ComponentList)
            {
                if (component is IPointerEnter or IPointerExit && component.Live) return at;
            }
        }

        return null;
    }

    public static void Send<T>(SceneObject to, PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        // Callbacks may add and remove components.
        var all = Lists.Count > 0 ? Lists.Pop() : [];
        all.AddRange(to.ComponentList);
        foreach (var component in all)
        {
            if (component is not T listener || !component.Live) continue;
            try
            {
                call(listener, e);
            }
            catch (Exception fault)
            {
                Log.Exception(fault);
            }
        }

        all.Clear();
        Lists.Push(all);
    }
}
