using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Something that can be seen and touched. An object has at most one.</summary>
public abstract class Graphic : Component
{
    [Setting] private Color _color = Color.White;
    [Setting] private Material? _material;
    [Setting] private bool _raycastTarget = true;
    [Setting] private bool _bleeds;
    [Derived] private MeshBuilder? _mesh;
    [Derived] private Rect _meshBounds;
    [Derived] private Rect _builtFor;
    [Derived] private bool _dirty = true;
    [Derived] private bool _queued;

    public virtual Color Color
    {
        get => _color;
        set
        {
            if (Visible.Set(this, ref _color, value)) MarkDirty();
        }
    }

    /// <summary>Without one it is texture times colour.</summary>
    public Material? Material
    {
        get => _material;
        set
        {
            if (_material == value) return;
            _material = value;
            MarkDirty();
        }
    }

    public bool RaycastTarget
    {
        get => _raycastTarget;
        set => Visible.SetOrder(this, ref _raycastTarget, value);
    }

    /// <summary>Where it reaches the edge of the virtual screen, it goes on to the edge of the window: for touches, and for the eye if it is an image.</summary>
    public bool Bleeds
    {
        get => _bleeds;
        set
        {
            if (Visible.Set(this, ref _bleeds, value)) MarkDirty();
        }
    }

    /// <summary>The texture of its mesh.</summary>
    internal virtual Texture? MeshTexture => null;

    /// <summary>Its picture is gone, which isn't the same as never having had one.</summary>
    internal virtual bool ShowsNothing => false;

    /// <summary>Paints without a mesh, as long as neither a material nor a mesh effect wants one.</summary>
    internal virtual bool CanPaint => false;

    internal virtual bool Paints => CanPaint && _material is null && Owner.Parts.MeshEffects == 0;

    /// <summary>Its mesh is built anew before the next drawing.</summary>
    public void MarkDirty()
    {
        _dirty = true;
        if (Owner is null) return;
        Changes.Mark(Owner);
        if (_queued || !Live) return;
        _queued = true;
        Meshes.Dirty.Add(this);
    }

    /// <summary>In own units, relative to the pivot.</summary>
    protected virtual void BuildMesh(MeshBuilder m) { }

    /// <summary>Whether a touch on its rectangle counts.</summary>
    public virtual bool Accepts(Vector2 screen) => _material is null || _material.Drawing.Accepts(this, screen);

    /// <summary>The box that painting stays in, in own units.</summary>
    internal virtual Rect PaintBounds => Transform.Rect;

    internal virtual void Paint(in PaintCall call) { }

    protected internal override void OnEnable() => MarkDirty();

    internal void BuildIfQueued()
    {
        _queued = false;
        if (Live && !Paints) Mesh(out _);
    }

    /// <summary>The mesh as its settings and size ask for.</summary>
    internal MeshBuilder Mesh(out Rect bounds)
    {
        // Another pivot moves the corners, too, though the size stays.
        var rect = Transform.Rect;
        if (_mesh is null || _dirty || rect != _builtFor)
        {
            _dirty = false;
            _builtFor = rect;
            _mesh ??= new MeshBuilder();
            _mesh.Clear();
            BuildMesh(_mesh);
            if (Owner.Parts.MeshEffects > 0)
            {
                foreach (var component in Owner.ComponentList)
                {
                    if (component is MeshEffect { Enabled: true } effect) effect.ModifyMesh(_mesh);
                }
            }

            _meshBounds = _mesh.Bounds();
        }

        bounds = _meshBounds;
        return _mesh;
    }
}

/// <summary>Where a graphic paints itself.</summary>
internal readonly struct PaintCall
{
    public required SKCanvas Canvas { get; init; }

    /// <summary>From own units to canvas units from the top left, y down.</summary>
    public required Matrix3x2 Matrix { get; init; }

    public required float Alpha { get; init; }

    /// <summary>Where the window ends, in canvas units; only for what bleeds.</summary>
    public required Rect Window { get; init; }

    /// <summary>Neither turned nor mirrored.</summary>
    public bool Upright => Matrix is { M12: 0, M21: 0, M11: > 0, M22: < 0 };
}

/// <summary>Meshes that are out of date are built once a frame, just before drawing.</summary>
internal static class Meshes
{
    public static readonly List<Graphic> Dirty = [];

    static Meshes() => Statics.OnReset(Dirty.Clear);

    public static void Build()
    {
        for (int i = 0; i < Dirty.Count; i++)
        {
            try
            {
                Dirty[i].BuildIfQueued();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }

        Dirty.Clear();
    }
}
