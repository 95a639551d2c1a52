namespace QuietPieces.Engine;

public struct Vertex
{
    public Vector2 Position;
    public Color32 Color;
    public Vector2 Uv0;
    public Vector2 Uv1;
    public Vector2 Uv2;
}

/// <summary>Corners and triangles of one graphic, or of several that are drawn together.</summary>
public sealed class MeshBuilder
{
    public int Count => throw new NotImplementedException();

    public ReadOnlySpan<ushort> Triangles => throw new NotImplementedException();

    public ref Vertex this[int i] => throw new NotImplementedException();

    public void Clear() => throw new NotImplementedException();

    public int Add(Vector2 position, Color32 color, Vector2 uv0, Vector2 uv1 = default, Vector2 uv2 = default) => throw new NotImplementedException();

    public void Triangle(int a, int b, int c) => throw new NotImplementedException();
}

/// <summary>Changes the mesh of its graphic after it was built.</summary>
public abstract class MeshEffect : Component
{
    public abstract void ModifyMesh(MeshBuilder m);
}
