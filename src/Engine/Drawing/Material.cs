using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>An effect with its named values. Shared by reference: a change shows on every user.</summary>
public sealed class Material : EngineObject
{
    public Material(string effect) => Effect = effect;

    public string Effect { get; }

    public Material Copy() => throw new NotImplementedException();

    public bool Has(string name) => throw new NotImplementedException();

    public void Set(string name, float value) => throw new NotImplementedException();

    public void Set(string name, int value) => throw new NotImplementedException();

    public void Set(string name, Vector4 value) => throw new NotImplementedException();

    public void Set(string name, Color value) => throw new NotImplementedException();

    public void Set(string name, Texture? value) => throw new NotImplementedException();

    public void Set(string name, Matrix3x2 value) => throw new NotImplementedException();

    public void Set(string name, Vector4[] value) => throw new NotImplementedException();

    public float GetFloat(string name) => throw new NotImplementedException();

    public int GetInt(string name) => throw new NotImplementedException();

    public Vector4 GetVector(string name) => throw new NotImplementedException();

    public Color GetColor(string name) => throw new NotImplementedException();

    public Texture? GetTexture(string name) => throw new NotImplementedException();

    public Matrix3x2 GetMatrix(string name) => throw new NotImplementedException();

    public Vector4[]? GetVectors(string name) => throw new NotImplementedException();
}

/// <summary>Draws a mesh in its own way. Only effects see Skia.</summary>
public abstract class Effect
{
    public abstract void Draw(in DrawCall call);
}

public static class Effects
{
    public static void Register(string name, Effect effect) => throw new NotImplementedException();
}

public readonly struct DrawCall
{
    public SKCanvas Canvas { get; init; }

    /// <summary>In canvas units from the top left, y down.</summary>
    public MeshBuilder Mesh { get; init; }

    public Texture? Texture { get; init; }

    public Material? Material { get; init; }

    public float Alpha { get; init; }
}
