namespace QuietPieces.Content;

/// <summary>Badges, marks and light.</summary>
internal static partial class DrawnSprites
{
    private static void Polygon(Easel e, SKColor color, params SKPoint[] points)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(points, true);
        using var shape = path.Detach();
        using var fill = Easel.Fill(color);
        e.Canvas.DrawPath(shape, fill);
    }

    private static void Frame(Easel e, float corner, float width, SKColor color)
    {
        using var line = Easel.Stroke(color, width);
        e.Canvas.DrawRoundRect(width / 2, width / 2, e.Width - width, e.Height - width, corner, corner, line);
    }

    /// <summary>A flag with a star. No word: it isn't translated.</summary>
    private static void New(Easel e)
    {
        using var flag = new SKPathBuilder();
        flag.MoveTo(12, 0);
        flag.LineTo(132, 0);
        flag.LineTo(132, 140);
        flag.LineTo(72, 112);
        flag.LineTo(12, 140);
        flag.Close();
        using var shape = flag.Detach();
        using var fill = Easel.Fill(Easel.Coral);
        fill.PathEffect = SKPathEffect.CreateCorner(14);
        e.Canvas.DrawPath(shape, fill);
        e.DrawIcon("star-fill", 36, 18, 72, Easel.White);
    }

    /// <summary>A tick, and room for the pieces beside it.</summary>
    private static void FinishLabel(Easel e)
    {
        e.Round(0, 0, 140, 64, 32, Easel.Teal);
        e.DrawIcon("check-bold", 18, 14, 36, Easel.White);
    }

    private static void ShareMark(Easel e)
    {
        var shade = SKColors.Black.WithAlpha(110);
        e.Word("Quiet Pieces", 156, 222, 24, shade, 3);
        e.Word("Quiet Pieces", 156, 221, 24, Easel.White.WithAlpha(204));
        Piece(e, "MFFM", 190, 164, 26, Easel.White.WithAlpha(204), rim: false);
    }

    /// <summary>Soft light in the middle of the paper.</summary>
    private static void Glow(Easel e)
    {
        using var light = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new SKPoint(e.Width / 2f, e.Height * 0.42f), e.Height * 0.62f,
                [SKColor.Parse("#FFFBF0"), SKColor.Parse("#FAF0DC"), SKColor.Parse("#F3E5C8")], [0, 0.5f, 1], SKShaderTileMode.Clamp),
        };
        e.Canvas.DrawRect(0, 0, e.Width, e.Height, light);
    }
}
