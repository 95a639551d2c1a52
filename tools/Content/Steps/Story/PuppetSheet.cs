using System.Text;

namespace QuietPieces.Content;

/// <summary>
/// All pictures of a scene's people on one sheet, so that they are drawn at once. What turns needs clear pixels around it.
/// </summary>
internal static class PuppetSheet
{
    private const int Width = 1024, Clear = 4;

    /// <summary>The picture and its list, under one name.</summary>
    public static (string Name, byte[] Bytes)[] Make(IEnumerable<string> files)
    {
        var pictures = files.Select(static f => (Name: Path.GetFileNameWithoutExtension(f), Pixels: SKBitmap.Decode(f)))
            .OrderByDescending(static p => p.Pixels.Height)
            .ThenBy(static p => p.Name, StringComparer.Ordinal).ToList();
        int x = Clear, y = Clear, row = 0;
        var places = new List<(string Name, SKBitmap Pixels, int X, int Y)>();
        foreach (var (name, pixels) in pictures)
        {
            if (x + pixels.Width + Clear > Width && x > Clear) (x, y, row) = (Clear, y + row + Clear, 0);
            places.Add((name, pixels, x, y));
            x += pixels.Width + Clear;
            row = Math.Max(row, pixels.Height);
        }

        int width = Math.Max(Width, places.Max(static p => p.X + p.Pixels.Width + Clear));
        using var sheet = new SKBitmap(new SKImageInfo(width, y + row + Clear, SKColorType.Rgba8888, SKAlphaType.Premul));
        sheet.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(sheet))
        {
            foreach (var (_, pixels, left, top) in places)
            {
                canvas.DrawBitmap(pixels, left, top, new SKSamplingOptions(SKFilterMode.Nearest), null);
            }
        }

        using var png = sheet.Encode(SKEncodedImageFormat.Png, 100);
        string list = "[" + string.Join(',', places.Select(static p => $$"""{"name":"{{p.Name}}","x":{{p.X}},"y":{{p.Y}},"width":{{p.Pixels.Width}},"height":{{p.Pixels.Height}} }""")) + "]";
        places.ForEach(static p => p.Pixels.Dispose());
        return [("people.png", png.ToArray()), ("people.json", Encoding.UTF8.GetBytes(list))];
    }
}
