using System.Runtime.InteropServices;
using SkiaSharp;

namespace QuietPieces.Game.Puzzle;

/// <summary>Pictures of a cut, to lie over a thumbnail: its lines, or a veil over the pieces that are still missing. Any thread.</summary>
public static class CutLines
{
    /// <summary>Pixels; a thumbnail is drawn at about this size in a large window.</summary>
    private const int Side = 1024;
    private const float LineWidth = 3.2f;

    /// <summary>Fine white lines with a breath of shadow, so they show on every picture.</summary>
    public static Texture Draw(JigsawDifficultyInfo difficulty) => Draw(canvas =>
    {
        using var path = Lines(difficulty);
        float width = LineWidth * (difficulty.PieceCount > 300 ? 0.6f : 1) / Side;
        using var shadow = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width * 2.2f, Color = SKColors.Black.WithAlpha(40) };
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = SKColors.White.WithAlpha(225) };
        canvas.DrawPath(path, shadow);
        canvas.DrawPath(path, line);
    });

    /// <summary>Covers all pieces but those that are in their places.</summary>
    public static Texture DrawVeil(JigsawDifficultyInfo difficulty, IReadOnlySet<int> placed, Color color) => Draw(canvas =>
    {
        using var veil = new SKPaint { ColorF = new SKColorF(color.R, color.G, color.B, color.A) };
        using var hole = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Clear };
        canvas.DrawRect(0, 0, 1, 1, veil);
        foreach (int id in placed)
        {
            if (id < 0 || id >= difficulty.PieceCount) continue;
            using var piece = Piece(difficulty, id);
            canvas.DrawPath(piece, hole);
        }
    });

    private static SKPath Lines(JigsawDifficultyInfo difficulty)
    {
        if (difficulty.GetPictureInfo() is JigsawPictureInfo cut) return SquareCut.Cuts(cut);
        // The finest of the round cuts, enlarged about the middle until its pieces are as large as the chosen ones.
        float scale = MathF.Sqrt(RoundCut.All[^1].Pieces.Count / (float)difficulty.PieceCount);
        var round = RoundCut.All[^1].Cuts();
        round.Transform(SKMatrix.CreateScale(scale, scale, 0.5f, 0.5f));
        return round;
    }

    private static SKPath Piece(JigsawDifficultyInfo difficulty, int id) => difficulty.GetPictureInfo() is JigsawPictureInfo cut
        ? SquareCut.Path(cut, id)
        : RoundCut.All.First(c => c.Pieces.Count == difficulty.PieceCount).Pieces[id].Path();

    private static Texture Draw(Action<SKCanvas> paint)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Scale(Side);
            paint(canvas);
        }

        var pixels = new PixelBuffer(Side, Side);
        var rows = MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan());
        for (int y = 0; y < Side; y++) rows.Slice(y * Side, Side).CopyTo(pixels.Row(y));
        return pixels.ToTexture();
    }
}
