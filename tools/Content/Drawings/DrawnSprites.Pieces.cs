namespace QuietPieces.Content;

/// <summary>What is made of puzzle pieces.</summary>
internal static partial class DrawnSprites
{
    private const int LoadingFrames = 24;

    /// <summary>Its pieces are the first that a player sees. Another list of pictures lends its first one.</summary>
    private static Picture? _logoPicture, _cottagePicture;

    private static void Piece(Easel e, string letters, float x, float y, float side, SKColor color, bool rim, SKShader? picture = null)
    {
        using var path = Placed(letters, x, y, side);
        using var fill = Easel.Fill(color);
        fill.Shader = picture;
        e.Canvas.DrawPath(path, fill);
        if (!rim) return;
        e.Canvas.Save();
        e.Canvas.ClipPath(path, SKClipOperation.Intersect, true);
        using var dark = Easel.Stroke(SKColors.Black.WithAlpha(60), side * 0.036f);
        using var light = Easel.Stroke(SKColors.White.WithAlpha(130), side * 0.036f);
        e.Canvas.Translate(-side * 0.012f, -side * 0.012f);
        e.Canvas.DrawPath(path, dark);
        e.Canvas.Translate(side * 0.024f, side * 0.024f);
        e.Canvas.DrawPath(path, light);
        e.Canvas.Restore();
    }

    private static void Shadow(Easel e, string letters, float x, float y, float side, float blur)
    {
        using var path = Placed(letters, x, y, side);
        using var soft = Easel.Fill(SKColor.Parse("#4A381C").WithAlpha(90), blur);
        e.Canvas.DrawPath(path, soft);
    }

    private static SKPath Placed(string letters, float x, float y, float side)
    {
        var path = PieceOutline.Piece(letters);
        path.Transform(new SKMatrix(side, 0, x, 0, side, y, 0, 0, 1));
        return path;
    }

    private static void PieceWithShadow(Easel e, string letters, float x, float y, float side, SKColor color, float turn = 0, SKShader? picture = null)
    {
        e.Canvas.Save();
        e.Canvas.RotateDegrees(turn, x + side / 2, y + side / 2);
        Shadow(e, letters, x, y + side * 0.06f, side, side * 0.06f);
        Piece(e, letters, x, y, side, color, rim: true, picture);
        e.Canvas.Restore();
    }

    /// <summary>Four pieces of a picture, three of them joined; the last one is on its way.</summary>
    private static void Logo(Easel e)
    {
        const float side = 220, left = 90, top = 92, beyond = 72, away = 34, above = -37;
        if (_logoPicture is null) return;
        using var square = PictureFiles.Square(_logoPicture);
        using var picture = SKImage.FromBitmap(square);
        float scale = 2 * (side + beyond) / picture.Width;
        SKShader At(float x, float y) => picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear),
            SKMatrix.CreateScaleTranslation(scale, scale, left - beyond + x, top - beyond + y));
        using SKShader joined = At(0, 0), loose = At(away, above);
        PieceWithShadow(e, "FMMF", left, top, side, Easel.White, picture: joined);
        PieceWithShadow(e, "FFFF", left + side, top + side, side, Easel.White, picture: joined);
        PieceWithShadow(e, "MMMM", left, top + side, side, Easel.White, picture: joined);
        PieceWithShadow(e, "MFMM", left + side + away, top + above, side, Easel.White, 8, loose);
    }

    /// <summary>A wide picture that lacks one piece, and that piece beside it.</summary>
    private static void AlmostWhole(Easel e)
    {
        const float side = 162, from = 36, looseX = 778, looseY = 96, above = 84;
        if (_cottagePicture is null) return;
        using var square = PictureFiles.Square(_cottagePicture);
        using var picture = SKImage.FromBitmap(square);
        float scale = 4 * side / picture.Width;
        SKShader At(float x, float y) => picture.ToShader(
            SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), SKMatrix.CreateScaleTranslation(scale, scale, x, y - above));
        using SKShader joined = At(from, from), loose = At(looseX - 2 * side, looseY - side);
        string[] letters = ["MEEM", "FEFM", "MEMM", "EEFM", "FFEE", "MFME", "", "EFME"];
        for (int i = 0; i < letters.Length; i++)
        {
            if (letters[i].Length > 0) PieceWithShadow(e, letters[i], from + i % 4 * side, from + i / 4 * side, side, Easel.White, picture: joined);
        }

        PieceWithShadow(e, "FFFE", looseX, looseY, side, Easel.White, 9, loose);
    }

    private static void AlmostDone(Easel e)
    {
        const float side = 76;
        string[] letters = ["MEEM", "FEFM", "EEMM", "MFEF", "", "EFMF", "MMEE", "FFFE", "EMME"];
        SKColor[] colors = [Easel.Teal, SKColor.Parse("#5FA39C"), Easel.Gold, SKColor.Parse("#E9A07F"), default, Easel.Teal, Easel.Gold, Easel.Coral, SKColor.Parse("#7FB2C9")];
        for (int i = 0; i < 9; i++)
        {
            if (letters[i].Length > 0) PieceWithShadow(e, letters[i], 66 + i % 3 * side, 42 + i / 3 * side, side, colors[i]);
        }

        PieceWithShadow(e, "FMMM", 346, 118, side, Easel.Coral, 14);
    }

    private static void LoosePieces(Easel e)
    {
        PieceWithShadow(e, "MFFM", 60, 150, 110, Easel.Teal, -12);
        PieceWithShadow(e, "FMMF", 192, 70, 110, Easel.Gold, 10);
        PieceWithShadow(e, "EMFM", 318, 168, 110, Easel.Coral, 18);
    }

    /// <summary>Nine pieces with a gap on the right, which the guide's piece fills.</summary>
    private static void GuidePuzzle(Easel e)
    {
        const float side = 144, from = 84;
        string[] letters = ["MEEM", "FEFM", "EEMF", "MFEF", "MFFF", "", "MMEE", "FMFE", "EFME"];
        for (int i = 0; i < 9; i++)
        {
            if (letters[i].Length == 0) continue;
            Piece(e, letters[i], from + i % 3 * side, from + i / 3 * side, side, i % 2 == 0 ? Easel.Teal : SKColor.Parse("#5FA39C"), rim: true);
        }
    }

    private static byte[] Loading(int frame)
    {
        const int size = 140;
        using var easel = new Easel(size, size);
        // Slow at the quarter turns, so it rests a moment each time.
        float t = frame / (float)LoadingFrames * 4, part = t - MathF.Floor(t);
        float turn = (MathF.Floor(t) + part * part * (3 - 2 * part)) * 90;
        easel.Canvas.RotateDegrees(turn, size / 2f, size / 2f);
        Piece(easel, "MFMF", 37, 37, 66, Easel.White, rim: false);
        return easel.Png();
    }

    /// <summary>The lines of a cut over a thumbnail.</summary>
    private static void CutLines(Easel e, SKColor color, int rows, float corner, float width)
    {
        e.Canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, e.Width, e.Height), corner), SKClipOperation.Intersect, true);
        using var line = Easel.Stroke(color, width);
        string[] letters = ["MF", "FM"];
        for (int i = 0; i < rows * rows; i++)
        {
            int x = i % rows, y = i / rows;
            // Only right and bottom edges, so no line is drawn twice.
            string right = x + 1 == rows ? "E" : letters[(x + y) % 2][..1], bottom = y + 1 == rows ? "E" : letters[(x + y) % 2][1..];
            using var path = Placed($"{right}EE{bottom}", x * e.Width / (float)rows, y * e.Height / (float)rows, e.Width / (float)rows);
            e.Canvas.Save();
            e.Canvas.DrawPath(path, line);
            e.Canvas.Restore();
        }
    }

    /// <summary>Cuts pressed into paper. They go on without a seam when this is repeated.</summary>
    private static void PressedCuts(Easel e)
    {
        const int rows = 4;
        const string right = "MFFMFMMFMMFMFFMF", below = "FMMFMFMFFMFFMMFM";
        float side = e.Width / (float)rows;
        using var dark = Easel.Stroke(SKColor.Parse("#4A381C").WithAlpha(26), 3.5f);
        using var light = Easel.Stroke(SKColors.White.WithAlpha(120), 3);
        foreach (var (line, off) in new[] { (light, 2.5f), (dark, 0) })
        {
            // One row and column more on each side: tabs reach into the neighbours.
            for (int y = -1; y <= rows; y++)
            {
                for (int x = -1; x <= rows; x++)
                {
                    int cell = (y + rows) % rows * rows + (x + rows) % rows;
                    using var cuts = PieceOutline.Cuts($"{right[cell]}EE{below[cell]}");
                    cuts.Transform(new SKMatrix(side, 0, x * side + off, 0, side, y * side + off, 0, 0, 1));
                    e.Canvas.DrawPath(cuts, line);
                }
            }
        }
    }
}
