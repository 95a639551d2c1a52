namespace QuietPieces.Engine;

public sealed partial class SceneObject
{
    private bool _checked;

    /// <summary>
    /// Copies names, activity, rectangles, components and their settings. References inside the tree lead to the copies.
    /// Everything else starts as the constructors leave it. The copy is complete before anything in it wakes.
    /// </summary>
    public SceneObject Clone(SceneObject? parent = null)
    {
        if (!_checked && IsInert)
        {
            _checked = true;
            if (TemplateCheck.On) TemplateCheck.Check(this);
        }

        var copies = new Dictionary<EngineObject, EngineObject>(ReferenceEqualityComparer.Instance);
        // Asleep until it is complete: no parent is active above it yet.
        var root = new SceneObject(Name + "(Clone)", null, active: false);
        CopyTree(root, copies);
        foreach (var (from, to) in copies)
        {
            if (from is Component component) ComponentSettings.Of(component.GetType()).Copy(component, (Component)to, copies);
        }

        if (parent is not null) root.SetParent(parent);
        root.Transform.Invalidate();
        root.Active = _active;
        return root;
    }

    internal bool IsInert
    {
        get
        {
            var at = this;
            while (at.Parent is { } up) at = up;
            return at._inert;
        }
    }

    private void CopyTree(SceneObject to, Dictionary<EngineObject, EngineObject> copies)
    {
        copies.Add(this, to);
        copies.Add(Transform, to.Transform);
        to.Transform.CopyFrom(Transform);
        foreach (var component in _components)
        {
            if (component.IsDestroyed) continue;
            var copy = ComponentSettings.Of(component.GetType()).Create();
            to.Hold(copy);
            copy.CopyEnabled(component);
            copies.Add(component, copy);
        }

        foreach (var child in _children)
        {
            if (child.IsDestroyed) continue;
            child.CopyTree(new SceneObject(child.Name, to, child._active), copies);
        }
    }
}
