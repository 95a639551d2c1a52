namespace QuietPieces.Base.Spare;

public static class InstantiateManager
{
    /// <summary>A copy of a template that has this component for certain.</summary>
    public static SceneObject? InstantiateAndAddComponent(SceneObject? template, SceneObject? parent, Type componentType)
    {
        var copy = CanvasController.InstantiateGameObject(template, parent);
        if (copy != null && copy.Get(componentType) == null) copy.Add(componentType);
        return copy;
    }
}
