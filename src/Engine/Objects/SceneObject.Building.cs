namespace QuietPieces.Engine;

/// <summary>The members that build a tree. All but Child return the object itself.</summary>
public sealed partial class SceneObject
{
    /// <summary>A new object below this one.</summary>
    public SceneObject Child(string name) => new(name, this);

    /// <summary>Adds the component, or takes the one that is there.</summary>
    public SceneObject With<T>(Action<T>? set = null) where T : Component, new()
    {
        var component = Get<T>() ?? Add<T>();
        set?.Invoke(component);
        return this;
    }

    /// <summary>Hands out the component, so that the builder needn't look for what it just made.</summary>
    public SceneObject With<T>(out T component, Action<T>? set = null) where T : Component, new()
    {
        component = Get<T>() ?? Add<T>();
        set?.Invoke(component);
        return this;
    }

    public SceneObject Size(float width, float height)
    {
        Transform.SizeDelta = new Vector2(width, height);
        return this;
    }

    /// <summary>Hangs on one place of the parent, by the same place of its own.</summary>
    public SceneObject At(Anchor anchor, float x = 0, float y = 0)
    {
        var place = anchor.Fraction();
        Transform.AnchorMin = Transform.AnchorMax = Transform.Pivot = place;
        Transform.AnchoredPosition = new Vector2(x, y);
        return this;
    }

    /// <summary>Fills the parent, but for a margin.</summary>
    public SceneObject Stretch(Edges margin = default)
    {
        Transform.AnchorMin = Vector2.Zero;
        Transform.AnchorMax = Vector2.One;
        Transform.OffsetMin = new Vector2(margin.Left, margin.Bottom);
        Transform.OffsetMax = new Vector2(-margin.Right, -margin.Top);
        return this;
    }

    /// <summary>Hangs on the middle of the top edge, this far inside.</summary>
    public SceneObject Top(float distance) => At(Anchor.Top, 0, -distance);

    public SceneObject Bottom(float distance) => At(Anchor.Bottom, 0, distance);

    public SceneObject Left(float distance) => At(Anchor.Left, distance);

    public SceneObject Right(float distance) => At(Anchor.Right, -distance);
}
