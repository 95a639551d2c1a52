namespace QuietPieces.Content;

/// <summary>
/// The wide pictures of the home's cards: a band of a picture over the right two thirds, which fades into the card's ground at the left,
/// where the words stand. The ground is the one that the table of the cards names, so that card and picture are one.
/// Without a picture: faint puzzle pieces, which leave the place free where the card shows a small print.
/// </summary>
internal static class Bands
{
    public const string Kind = "banner";
    public const string Folder = "banner";
    private const int Width = 2124, Height = 420;
    private const int Left = Width / 3;

    /// <summary>Of the band: so much of it fades.</summary>
    private const float Fades = 0.4f;

    /// <summary>Of the whole width: here the print begins, with some room around it.</summary>
    private const float Print = 0.735f;

    /// <summary>What is wrong with the row, or null.</summary>
    /// <param name="from">A puzzle picture, or the number of a scene, which is shown neglected.</param>
    public static string? Add(Workshop shop, List<Picture> pictures, List<StoryScene> scenes, string file, string from, float middle)
    {
        if (GroundOf(file) is not { } ground) return $"no row of cms_banner shows {file}";
        (string Key, Func<SKBitmap>? Open) source = ("", null);
        if (pictures.Find(p => p.File == from) is { } picture) source = (shop.HashOf(picture.Path), () => SKBitmap.Decode(picture.Path));
        else if (scenes.Find(s => s.Row["id"] == from) is { } scene) source = (StoryPictures.Key(shop, scene), () => StoryPictures.Neglected(scene));
        else if (from.Length > 0) return $"there is no picture {from}";
        shop.Add($"content/{Folder}/{file}", $"{source.Key} {ground} {middle} 2", () => Make(source.Open, ground, middle));
        return null;
    }

    private static SKColor? GroundOf(string file)
    {
        string[][] rows = [.. File.ReadLines(Sources.At("tables", "CMS", "cms_banner.csv")).Select(static line => line.Split(','))];
        int image = Array.IndexOf(rows[0], "image"), color = Array.IndexOf(rows[0], "hex_color");
        var found = rows.FirstOrDefault(row => row.Length > Math.Max(image, color) && row[image] == file);
        return found is not null && SKColor.TryParse(found[color], out var ground) ? ground : null;
    }

    private static byte[] Make(Func<SKBitmap>? source, SKColor ground, float middle)
    {
        using var band = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(band);
        canvas.Clear(ground);
        if (source is null) DrawPieces(canvas);
        else DrawPicture(canvas, source, middle);
        using var fade = new SKPaint { Shader = Fade(ground, Left, Left + (Width - Left) * Fades) };
        canvas.DrawRect(0, 0, Width, Height, fade);
        using var free = new SKPaint { Shader = Fade(ground, Width * Print, Width * (Print - 0.16f)) };
        if (source is null) canvas.DrawRect(0, 0, Width, Height, free);
        canvas.Flush();
        return PictureFiles.Jpeg(band, 84);
    }

    private static void DrawPicture(SKCanvas canvas, Func<SKBitmap> source, float middle)
    {
        using var picture = source();
        float height = (float)Height / (Width - Left) * picture.Width;
        float top = Math.Clamp(middle * picture.Height - height / 2, 0, picture.Height - height);
        using var image = SKImage.FromBitmap(picture);
        var part = new SKRect(0, top, picture.Width, top + height);
        canvas.DrawImage(image, part, new SKRect(Left, 0, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>Whole ground, then softly less of it.</summary>
    private static SKShader Fade(SKColor ground, float from, float to)
    {
        const int steps = 12;
        var colors = new SKColor[steps + 1];
        for (int i = 0; i <= steps; i++)
        {
            float t = (float)i / steps;
            colors[i] = ground.WithAlpha((byte)MathF.Round(255 * (1 - t * t * (3 - 2 * t))));
        }

        return SKShader.CreateLinearGradient(new SKPoint(from, 0), new SKPoint(to, 0), colors, SKShaderTileMode.Clamp);
    }

    private static void DrawPieces(SKCanvas canvas)
    {
        const float side = 210;
        using var line = Easel.Stroke(SKColors.White.WithAlpha(58), 4);
        for (int row = 0; row <= 2; row++)
        {
            for (int column = 0; column * side < Width; column++)
            {
                if (row is 1) Edge(canvas, line, column * side, row * side, side, 0, (row + column) % 2 == 0);
                if (row < 2) Edge(canvas, line, column * side, row * side, side, 90, column % 3 != 0 == (row == 0));
            }
        }
    }

    /// <summary>One side of a piece with its knob.</summary>
    private static void Edge(SKCanvas canvas, SKPaint line, float x, float y, float side, float degrees, bool up)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        if (up) canvas.Scale(1, -1);
        using var shape = new SKPathBuilder();
        shape.MoveTo(0, 0);
        shape.CubicTo(side * 0.2f, side * 0.03f, side * 0.46f, side * 0.06f, side * 0.41f, -side * 0.05f);
        shape.CubicTo(side * 0.3f, -side * 0.24f, side * 0.7f, -side * 0.24f, side * 0.59f, -side * 0.05f);
        shape.CubicTo(side * 0.54f, side * 0.06f, side * 0.8f, side * 0.03f, side, 0);
        using var path = shape.Detach();
        canvas.DrawPath(path, line);
        canvas.Restore();
    }
}
