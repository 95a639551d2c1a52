namespace QuietPieces.Engine;

/// <summary>Layout groups, texts and meshes that are out of date, just before drawing.</summary>
internal static class LayoutPass
{
    public static void Run()
    {
        Callbacks.RunRectChanges();
        Meshes.Build();
    }

    /// <summary>The children of this object have come, gone, or changed their order or activity.</summary>
    public static void ChildrenChanged(SceneObject parent)
    {
    }
}
