namespace QuietPieces.Engine;

/// <summary>Something that can be seen and touched. An object has at most one.</summary>
public abstract class Graphic : Component
{
    [field: Setting] public Color Color { get; set; } = Color.White;

    /// <summary>Without one it is texture times colour.</summary>
    [field: Setting] public Material? Material { get; set; }

    [field: Setting] public bool RaycastTarget { get; set; } = true;

    /// <summary>Its mesh is built anew before the next drawing.</summary>
    public void MarkDirty() => throw new NotImplementedException();

    protected virtual void BuildMesh(MeshBuilder m) { }

    /// <summary>Whether a touch on its rectangle counts.</summary>
    public virtual bool Accepts(Vector2 screen) => true;
}
