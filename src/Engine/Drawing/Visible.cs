namespace QuietPieces.Engine;

/// <summary>Settings that can be seen: a new value asks for a new drawing.</summary>
internal static class Visible
{
    public static bool Set<T>(Component component, ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        if (component.Owner is { } owner) Changes.Mark(owner);
        return true;
    }

    /// <summary>The same for what decides who is drawn and touched, and in which order.</summary>
    public static void SetOrder<T>(Component component, ref T field, T value)
    {
        if (Set(component, ref field, value) && component.Owner is { } owner) Changes.MarkOrder(owner);
    }
}
