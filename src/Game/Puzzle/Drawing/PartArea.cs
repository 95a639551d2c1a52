namespace QuietPieces.Game.Puzzle;

/// <summary>
/// Many shapes as one area, kept as a picture. It lies below every piece that is dragged, and putting the shapes together anew each time would cost as much as all else there.
/// </summary>
internal sealed class PartArea : IDisposable
{
    private const int MostPixels = 1024;
    private const int Margin = 1;

    /// <summary>The canvas's y goes down.</summary>
    private static readonly Rect UpsideDown = new(0, 1, 1, -1);
    private readonly MeshBuilder _place = new();
    private readonly List<Vector2> _uvs = [];
    private Texture? _picture;
    private float _sharpness;

    /// <summary>The shapes lie side by side in canvas units. How far they are apart follows from what they are.</summary>
    public void Draw(in DrawCall call, MeshBuilder shapes, Texture sheet, float alpha)
    {
        var area = shapes.Bounds();
        float side = MathF.Max(area.Width, area.Height);
        if (!(side > 0)) return;
        float wanted = MathF.Min(MostPixels, side * call.Canvas.TotalMatrix.ScaleX);
        // The board grows and shrinks a little at a time.
        if (_picture is null || wanted > _sharpness * 1.2f || wanted < _sharpness / 2 || !IsOf(shapes)) Paint(shapes, sheet, area, wanted / side);
        _place.Clear();
        _place.Quad(area.Grow(Margin * side / _sharpness), Color.White.WithAlpha(alpha), UpsideDown);
        MeshDrawing.Draw(new DrawCall { Canvas = call.Canvas, Mesh = _place, Texture = _picture, Alpha = call.Alpha });
    }

    public void Dispose()
    {
        _picture?.Dispose();
        _picture = null;
    }

    private void Paint(MeshBuilder shapes, Texture sheet, Rect area, float scale)
    {
        _picture?.Dispose();
        int width = (int)MathF.Round(area.Width * scale) + 2 * Margin, height = (int)MathF.Round(area.Height * scale) + 2 * Margin;
        _picture = Offscreen.Draw(width, height, canvas =>
        {
            canvas.Translate(Margin, Margin);
            canvas.Scale(scale);
            canvas.Translate(-area.X, -area.Y);
            MeshDrawing.Draw(new DrawCall { Canvas = canvas, Mesh = shapes, Texture = sheet, Alpha = 1 });
        });
        _sharpness = MathF.Max(area.Width, area.Height) * scale;
        _uvs.Clear();
        for (int i = 0; i < shapes.Count; i += 4) _uvs.Add(shapes[i].Uv0);
    }

    private bool IsOf(MeshBuilder shapes)
    {
        if (_uvs.Count != shapes.Count / 4) return false;
        for (int i = 0; i < _uvs.Count; i++)
        {
            if (_uvs[i] != shapes[i * 4].Uv0) return false;
        }

        return true;
    }
}
