/*
 * Draws a mesh through Skia. Without a card, Draw first tries DrawAsPictures, which takes textured
 * plain quads; otherwise Fill copies the mesh into arrays for DrawVertices. The arrays and the
 * paint are static and overwritten by each call, so one drawing must end before the next begins.
 */
using System.Numerics;
using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Draws any mesh with a texture. Skia takes whole arrays, so they grow in steps and their tails are triangles without an area.</summary>
public static partial class MeshDrawing
{
    private static readonly Dictionary<int, Buffers> BySize = [];
    private static readonly SKPaint Paint = new();

    /// <summary>Texture times vertex colour.</summary>
    public static void Draw(in DrawCall call, SKBlendMode blend = SKBlendMode.SrcOver, SKColorFilter? filter = null)
    {
        var mesh = call.Mesh;
        if (mesh.Count == 0) return;
        if (Renderer.Card is null && call.Texture is { } texture && DrawAsPictures(call, texture, blend, filter)) return;
        var shader = call.Texture?.Plain();
        // A texture that yields no shader draws nothing, where going on would show its bare vertex
        // colours.
        if (call.Texture is not null && shader is null) return;
        var buffers = Fill(mesh, call.Texture);
        Paint.Shader = shader;
        Paint.ColorF = new SKColorF(1, 1, 1, call.Alpha);
        Paint.BlendMode = blend;
        Paint.ColorFilter = filter;
        call.Canvas.DrawVertices(SKVertexMode.Triangles, buffers.Places, shader is null ? null : buffers.Uvs, buffers.Colors, SKBlendMode.Modulate, buffers.Triangles, Paint);
        Paint.Shader = null;
        Paint.ColorFilter = null;
    }

    private static Buffers Fill(MeshBuilder mesh, Texture? texture)
    {
        var triangles = mesh.Triangles;
        // Quarter steps between powers of two: little waste, few sizes.
        int size = Step(Math.Max(mesh.Count, triangles.Length * 2 / 3));
        if (!BySize.TryGetValue(size, out var buffers)) BySize[size] = buffers = new Buffers(size);
        float width = texture?.Width ?? 1, height = texture?.Height ?? 1;
        var vertices = mesh.Vertices;
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly var v = ref vertices[i];
            buffers.Places[i] = new SKPoint(v.Position.X, v.Position.Y);
            buffers.Uvs[i] = new SKPoint(v.Uv0.X * width, (1 - v.Uv0.Y) * height);
            buffers.Colors[i] = new SKColor(v.Color.R, v.Color.G, v.Color.B, v.Color.A);
        }

        // Indices of an earlier, larger mesh may still stand behind the copied ones and would be
        // drawn, so the rest is set to zero.
        triangles.CopyTo(buffers.Triangles);
        buffers.Triangles.AsSpan(triangles.Length).Clear();
        return buffers;
    }

    private static int Step(int count)
    {
        int power = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(16, count));
        // For 400 corners the power is 512 and the steps are 320, 384, 448 and 512, so 448 is
        // taken.
        return count <= power * 5 / 8 ? power * 5 / 8 : count <= power * 3 / 4 ? power * 3 / 4 : count <= power * 7 / 8 ? power * 7 / 8 : power;
    }

    private sealed class Buffers(int size)
    {
        public readonly SKPoint[] Places = new SKPoint[size];
        public readonly SKPoint[] Uvs = new SKPoint[size];
        public readonly SKColor[] Colors = new SKColor[size];
        /// <summary>
        /// Three indices for every two corners, as in quads, rounded up to whole triangles: 448
        /// gives 672.
        /// </summary>
        public readonly ushort[] Triangles = new ushort[(size * 3 / 2 + 2) / 3 * 3];
    }
}
