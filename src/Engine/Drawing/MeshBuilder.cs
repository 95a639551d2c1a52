/*
 * Collects the corners and triangles of a mesh in two arrays that grow as needed. Add returns the
 * index of a new corner, and Triangle takes such indices, so corners come first. Clear resets the
 * counts but keeps the arrays for the next mesh. Only the part below the counts is valid; what
 * lies behind it is left over from earlier use.
 */
namespace QuietPieces.Engine;

public struct Vertex
{
    public Vector2 Position;
    public Color32 Color;
    /// <summary>
    /// Shares of the texture with y upwards. MeshDrawing.Fill turns them into pixels from the top:
    /// 0.25 in a texture 200 high becomes 150.
    /// </summary>
    public Vector2 Uv0;
    public Vector2 Uv1;
    public Vector2 Uv2;
}

/// <summary>Corners and triangles of one graphic, or of several that are drawn together.</summary>
public sealed class MeshBuilder
{
    /// <summary>Triangles name their corners in 16 bits.</summary>
    internal const int MostVertices = 65532;

    private Vertex[] _vertices = new Vertex[4];
    private ushort[] _triangles = new ushort[6];
    private int _corners;

    public int Count { get; private set; }

    /// <summary>Three numbers of corners for each.</summary>
    public ReadOnlySpan<ushort> Triangles => _triangles.AsSpan(0, _corners);

    internal ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, Count);

    /// <summary>
    /// Cut to Count, so an index past the end throws and doesn't reach an old corner. Don't hold
    /// the reference across Add or Append: they may move the corners to a new array.
    /// </summary>
    public ref Vertex this[int i] => ref _vertices.AsSpan(0, Count)[i];

    public void Clear() => Count = _corners = 0;

    public int Add(Vector2 position, Color32 color, Vector2 uv0, Vector2 uv1 = default, Vector2 uv2 = default)
    {
        if (Count == _vertices.Length) Array.Resize(ref _vertices, Count * 2);
        _vertices[Count] = new Vertex { Position = position, Color = color, Uv0 = uv0, Uv1 = uv1, Uv2 = uv2 };
        return Count++;
    }

    public void Triangle(int a, int b, int c)
    {
        if (_corners + 3 > _triangles.Length) Array.Resize(ref _triangles, _triangles.Length * 2);
        // The cast to 16 bits doesn't check its range, so callers keep the mesh within
        // MostVertices, as ImageMesh.AddTiles does before it adds.
        _triangles[_corners++] = (ushort)a;
        _triangles[_corners++] = (ushort)b;
        _triangles[_corners++] = (ushort)c;
    }

    /// <summary>A rectangle: bottom left, top left, top right, bottom right.</summary>
    public void Quad(Rect place, Color32 color, Rect uv)
    {
        int first = Add(place.Min, color, uv.Min);
        Add(new Vector2(place.X, place.Top), color, new Vector2(uv.X, uv.Top));
        Add(place.Max, color, uv.Max);
        Add(new Vector2(place.Right, place.Y), color, new Vector2(uv.Right, uv.Y));
        // MeshDrawing.AreQuads looks for exactly this order of indices. Another order would still
        // cover the rectangle but lose the faster way of drawing it as a picture.
        Triangle(first, first + 1, first + 2);
        Triangle(first, first + 2, first + 3);
    }

    /// <summary>The box around all corners.</summary>
    public Rect Bounds()
    {
        if (Count == 0) return default;
        // Starts from a real corner, as starting from zero would pull the origin into the box.
        Vector2 min = _vertices[0].Position, max = min;
        for (int i = 1; i < Count; i++)
        {
            min = Vector2.Min(min, _vertices[i].Position);
            max = Vector2.Max(max, _vertices[i].Position);
        }

        return Rect.FromCorners(min, max);
    }

    /// <summary>Takes over another mesh, moved into the space of this one.</summary>
    internal void Append(MeshBuilder other, in Matrix3x2 matrix)
    {
        int first = Count, count = other.Count;
        if (first + count > _vertices.Length) Array.Resize(ref _vertices, Math.Max(first + count, _vertices.Length * 2));
        for (int i = 0; i < count; i++)
        {
            ref var to = ref _vertices[first + i];
            to = other._vertices[i];
            to.Position = Vector2.Transform(to.Position, matrix);
        }

        Count = first + count;
        int corners = other._corners;
        if (_corners + corners > _triangles.Length) Array.Resize(ref _triangles, Math.Max(_corners + corners, _triangles.Length * 2));
        // The other mesh counts from its own first corner. With 8 corners already here, its index
        // 2 becomes 10.
        for (int i = 0; i < corners; i++) _triangles[_corners + i] = (ushort)(other._triangles[i] + first);
        _corners += corners;
    }
}

/// <summary>Changes the mesh of its graphic after it was built.</summary>
public abstract class MeshEffect : Component
{
    public abstract void ModifyMesh(MeshBuilder m);

    /// <summary>
    /// The mesh was built without this effect, so the graphic is marked; a component without a
    /// graphic does nothing.
    /// </summary>
    protected internal override void OnEnable() => Owner.Parts.Graphic?.MarkDirty();

    protected internal override void OnDisable() => Owner.Parts.Graphic?.MarkDirty();
}
