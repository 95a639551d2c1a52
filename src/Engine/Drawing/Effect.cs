using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Draws a mesh in its own way. Only effects see Skia.</summary>
public abstract class Effect
{
    /// <summary>Names that a material of this effect has from the start.</summary>
    public virtual IReadOnlyCollection<string> Values => [];

    public abstract void Draw(in DrawCall call);

    /// <summary>Whether a touch on this place counts.</summary>
    public virtual bool Accepts(Graphic graphic, Vector2 screen) => true;
}

/// <summary>One mesh, in canvas units from the top left, y down.</summary>
public readonly struct DrawCall
{
    public SKCanvas Canvas { get; init; }

    public MeshBuilder Mesh { get; init; }

    public Texture? Texture { get; init; }

    public Material? Material { get; init; }

    /// <summary>Of the groups around it.</summary>
    public float Alpha { get; init; }

    /// <summary>The four corners of quad i as one box, where it stands upright.</summary>
    public SKRect Place(int i)
    {
        Vector2 a = Mesh[i * 4].Position, b = Mesh[i * 4 + 2].Position;
        return new SKRect(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
    }

    public Rect Uv(int i) => Rect.FromCorners(Mesh[i * 4].Uv0, Mesh[i * 4 + 2].Uv0);

    /// <summary>The texture in quad i, as the vertex colour tints it.</summary>
    public void DrawPicture(int i, SKRect place)
    {
        Color color = Mesh[i * 4].Color;
        if (Texture is null) Canvas.DrawRect(place, Brush.Fill(color, Alpha));
        else Brush.Picture(Canvas, Texture, Uv(i), place, color, Alpha);
    }
}

/// <summary>Effects by name. Those with a game meaning register themselves.</summary>
public static class Effects
{
    private static readonly Dictionary<string, Effect> Known = new()
    {
        ["Default"] = new MeshEffects.Plain(),
        ["Rounded"] = new MeshEffects.Rounded(),
        ["Grey"] = new MeshEffects.Grey(),
        ["Rotate"] = new MeshEffects.Rotate(),
        ["TwoTextures"] = new MeshEffects.TwoTextures(),
        ["Hole"] = new MeshEffects.Hole(),
    };

    public static void Register(string name, Effect effect) => Known[name] = effect;

    internal static Effect Find(string name)
    {
        if (Known.TryGetValue(name, out var effect)) return effect;
        Log.Error($"No effect is named \"{name}\"");
        return Known[name] = Known["Default"];
    }
}
