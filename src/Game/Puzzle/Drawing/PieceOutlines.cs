using SkiaSharp;

namespace QuietPieces.Game.Puzzle;

/// <summary>How much of each pixel belongs to a piece: a small picture of 0 to 1, the top row first.</summary>
internal sealed class Coverage(int width, int height)
{
    public readonly float[] Values = new float[width * height];

    public int Width => width;

    public int Height => height;

    /// <summary>What isn't empty, in shares of the whole, with the fading around it.</summary>
    public Rect Bounds()
    {
        int left = width, right = -1, top = height, bottom = -1;
        for (int y = 0; y < height; y++)
        {
            var row = Values.AsSpan(y * width, width);
            int first = row.IndexOfAnyExcept(0);
            if (first < 0) continue;
            (left, right) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyExcept(0)));
            (top, bottom) = (Math.Min(top, y), y);
        }

        if (right < 0) return new(0.5f, 0.5f, 0, 0);
        var size = new Vector2(width, height);
        return Rect.FromCorners(new Vector2(left - 0.5f, top - 0.5f) / size, new Vector2(right + 1.5f, bottom + 1.5f) / size);
    }

    /// <summary>Between the pixels; nothing outside.</summary>
    public float At(float x, float y)
    {
        int x0 = (int)MathF.Floor(x), y0 = (int)MathF.Floor(y);
        float fx = x - x0, fy = y - y0;
        float top = Pixel(x0, y0) * (1 - fx) + Pixel(x0 + 1, y0) * fx, bottom = Pixel(x0, y0 + 1) * (1 - fx) + Pixel(x0 + 1, y0 + 1) * fx;
        return top * (1 - fy) + bottom * fy;
    }

    /// <summary>The mean of two copies, each moved to the lower right by so much.</summary>
    public Coverage Moved(float first, float second)
    {
        var moved = new Coverage(width, height);
        AddMoved(moved, first);
        AddMoved(moved, second);
        return moved;
    }

    /// <summary>Every pixel is mixed from the same four neighbours, so the weights stand before the loop.</summary>
    private void AddMoved(Coverage to, float by)
    {
        int whole = (int)MathF.Floor(-by);
        float part = -by - whole, a = (1 - part) * (1 - part) / 2, b = part * (1 - part) / 2, c = part * part / 2;
        for (int y = Math.Max(0, -whole); y < Math.Min(height, height - whole - 1); y++)
        {
            int left = Math.Max(0, -whole), right = Math.Min(width, width - whole - 1);
            if (right <= left) return;
            var into = to.Values.AsSpan(y * width + left, right - left);
            var above = Values.AsSpan((y + whole) * width + left + whole, into.Length + 1);
            var below = Values.AsSpan((y + whole + 1) * width + left + whole, into.Length + 1);
            for (int x = 0; x < into.Length; x++) into[x] += above[x] * a + (above[x + 1] + below[x]) * b + below[x + 1] * c;
        }
    }

    private float Pixel(int x, int y) => (uint)x < (uint)width && (uint)y < (uint)height ? Values[y * width + x] : 0;
}

/// <summary>Reads the outlines that ship: the shared cells of square pieces, or the atlas of round ones.</summary>
internal sealed class PieceOutlines : IDisposable
{
    private readonly IJigsawShapeInfo _shape;
    private readonly SKBitmap? _cells;
    private readonly Texture? _atlas;

    public PieceOutlines(IJigsawShapeInfo shape)
    {
        _shape = shape;
        if (shape is not JigsawPictureInfo)
        {
            _atlas = shape.MaskTex;
            return;
        }

        // In one byte a pixel: as a texture the cells would take four times the room.
        using var file = Assets.Open(JigsawPictureInfo.MaskPath + ".png");
        if (file is null) return;
        using var codec = SKCodec.Create(file);
        if (codec is null) return;
        var cells = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Gray8, SKAlphaType.Opaque));
        if (codec.GetPixels(cells.Info, cells.GetPixels()) == SKCodecResult.Success) _cells = cells;
        else cells.Dispose();
    }

    /// <summary>The outline as it ships. Without one the piece is a plain rectangle.</summary>
    public Coverage Read(int id)
    {
        var uv = _shape.GetMaskUV(id);
        if (_cells is not null) return ReadCells(uv);
        if (_atlas is not null && _atlas != null) return ReadAtlas(uv);
        const int side = 64;
        var plain = new Coverage(side, side);
        var half = _shape.GetColliderSize(id) / _shape.GetPanelSize(id) / 2;
        for (int i = 0; i < plain.Values.Length; i++)
        {
            float x = (i % side + 0.5f) / side - 0.5f, y = (i / side + 0.5f) / side - 0.5f;
            plain.Values[i] = MathF.Abs(x) <= half.X && MathF.Abs(y) <= half.Y ? 1 : 0;
        }

        return plain;
    }

    public void Dispose()
    {
        _cells?.Dispose();
        // The atlas is large and only this work needs it.
        if (_shape is JigsawCustomShapeInfo round) round.Release();
    }

    private Coverage ReadCells(Rect uv)
    {
        var cells = _cells!;
        int left = (int)MathF.Round(uv.X * cells.Width), top = (int)MathF.Round((1 - uv.Top) * cells.Height);
        var into = new Coverage((int)MathF.Round(uv.Width * cells.Width), (int)MathF.Round(uv.Height * cells.Height));
        var pixels = cells.GetPixelSpan();
        for (int y = 0; y < into.Height; y++)
        {
            var row = pixels[((top + y) * cells.RowBytes + left)..];
            for (int x = 0; x < into.Width; x++) into.Values[y * into.Width + x] = row[x] / 255f;
        }

        return into;
    }

    private Coverage ReadAtlas(Rect uv)
    {
        var atlas = _atlas!;
        var area = new RectInt((int)MathF.Round(uv.X * atlas.Width), (int)MathF.Round(uv.Y * atlas.Height), (int)MathF.Round(uv.Width * atlas.Width), (int)MathF.Round(uv.Height * atlas.Height));
        var into = new Coverage(area.Width, area.Height);
        var pixels = atlas.GetPixels(area);
        for (int i = 0; i < pixels.Length; i++)
        {
            // White on nothing, or white on black. These rows count from the bottom.
            int y = area.Height - 1 - i / area.Width;
            into.Values[y * area.Width + i % area.Width] = pixels[i].R * pixels[i].A / 65025f;
        }

        return into;
    }
}
