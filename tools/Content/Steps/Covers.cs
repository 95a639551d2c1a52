/*
 * Turns the rows of covers.csv into JPEG covers cut from puzzle pictures. Add validates each row,
 * registers its cut with the workshop and returns the accepted paths; rows of the banner kind go
 * to Bands instead. A bad row becomes a fault with its line number and the rest go on. Check needs
 * Add to have run, since it asks the workshop whether the covers that the tables name will ship.
 */
using System.Globalization;

namespace QuietPieces.Content;

/// <summary>
/// Pictures that stand for many: headers, tiles and cards of themes and collections, and what a story shows of itself.
/// content/pictures/covers.csv says for each which puzzle picture it is cut from, and where the middle of the cut lies. In a wide window a
/// header NAME.jpg gives way to the strip NAME-wide.jpg, where there is one.
/// </summary>
internal static class Covers
{
    private static readonly SKColor Shade = SKColor.Parse("#1E140A");
    /// <summary>
    /// Folder and size in pixels of each kind. Kinds that share a folder also share its file names,
    /// so a header and a strip can't have the same one.
    /// </summary>
    private static readonly Dictionary<string, Kind> Kinds = new()
    {
        ["header"] = new("covers", 1536, 868),
        ["strip"] = new("covers", 2048, 576),
        ["tile"] = new("covers", 432, 600),
        ["card"] = new("covers", 744, 1000),
        ["book"] = new("books", 480, 840),
        ["chapter"] = new("books", 2048, 800),
    };

    private static string List => Sources.At("pictures", "covers.csv");

    /// <summary>Their paths below content/, for the index.</summary>
    public static List<string> Add(Workshop shop, List<Picture> pictures, List<StoryScene> scenes)
    {
        var paths = new List<string>();
        if (!File.Exists(List)) return paths;
        string[] lines = File.ReadAllLines(List);
        for (int i = 1; i < lines.Length; i++)
        {
            int line = i + 1;
            void Fault(string text) => shop.Faults.Add(List, line, "QP15", text);
            // Six cells exactly, though some may be empty; there are no quotes here, so no cell
            // can hold a comma.
            if (lines[i].Split(',') is not [var file, var kind, var from, var x, var y, var icon])
            {
                Fault("a cover has a file, a kind, a picture, the middle of the cut in x and y, and an icon");
                continue;
            }

            // An unknown kind yields a default value with no folder; the path is then useless, but
            // the row is refused further down.
            string path = $"{(kind == Bands.Kind ? Bands.Folder : Kinds.GetValueOrDefault(kind).Folder)}/{file}";
            if (paths.Contains(path))
            {
                Fault($"{file} stands here again");
                continue;
            }

            if (kind == Bands.Kind)
            {
                // A band takes the full width of its source, so only y matters.
                if (Bands.Add(shop, pictures, scenes, file, from, TryMiddle(y, out float at) ? at : 0.5f) is { } fault) Fault(fault);
                else paths.Add(path);
                continue;
            }

            var picture = pictures.Find(p => p.File == from);
            string sign = Sources.At("icons", icon + ".svg");
            // Only the first fault of a row is reported, and a row with one never enters paths.
            if (!Kinds.TryGetValue(kind, out var shape)) Fault($"\"{kind}\" is none of {string.Join(", ", Kinds.Keys.Append(Bands.Kind))}");
            else if (picture is null) Fault($"there is no picture {from}");
            else if (icon.Length > 0 && !File.Exists(sign)) Fault($"{icon}.svg isn't there");
            else if (!TryMiddle(x, out float middleX) || !TryMiddle(y, out float middleY)) Fault("the middle lies between 0 and 1");
            else
            {
                // Holds what the result depends on: the picture's bytes and centre, the whole row
                // with its cut and kind, and the icon's bytes.
                string key = $"{shop.HashOf(picture.Path)} {picture.Centre} {lines[i]} {(icon.Length > 0 ? shop.HashOf(sign) : "")}";
                paths.Add(path);
                shop.Add("content/" + path, key, () => Cut(picture, shape, middleX, middleY, icon));
            }
        }

        return paths;
    }

    /// <summary>What a table shows has been cut.</summary>
    public static void Check(Workshop shop, Dictionary<string, string> tables)
    {
        if (!File.Exists(List)) return;
        foreach (string name in new[] { "cms_category", "cms_topic", "cms_story", "cms_banner" })
        {
            string[] lines = tables[name].Split('\n');
            // The game looks for a card's picture only among the bands.
            string[] folders = name == "cms_banner" ? [Bands.Folder] : [.. Kinds.Values.Select(static k => k.Folder).Distinct()];
            for (int i = 0; i < lines.Length; i++)
            {
                foreach (string cell in lines[i].Split(',').Where(static c => c.EndsWith(".jpg", StringComparison.Ordinal)))
                {
                    // The workshop is asked without the extension: "forest.jpg" becomes "forest".
                    string cover = Path.ChangeExtension(cell, null);
                    if (Array.Exists(folders, folder => shop.Ships($"content/{folder}/{cover}"))) continue;
                    shop.Faults.Add(Sources.At("tables", "CMS", name + ".csv"), i + 1, "QP09", $"covers.csv makes no {cell}");
                }
            }
        }
    }

    /// <summary>
    /// An empty cell means the middle, 0.5. "0.3" passes, while "1.2" and text are refused.
    /// </summary>
    private static bool TryMiddle(string cell, out float middle)
    {
        middle = 0.5f;
        return cell.Length == 0 || (float.TryParse(cell, CultureInfo.InvariantCulture, out middle) && middle is >= 0 and <= 1);
    }

    /// <summary>As much of the picture as the shape can hold.</summary>
    private static byte[] Cut(Picture picture, Kind shape, float x, float y, string icon)
    {
        using var square = PictureFiles.Square(picture);
        // The tighter direction decides. For a tile of 432 by 600 from a square of 1200, the
        // smaller of 2.78 and 2 gives a cut of 864 by 1200.
        float scale = Math.Min((float)square.Width / shape.Width, (float)square.Height / shape.Height);
        float width = shape.Width * scale, height = shape.Height * scale;
        // A middle near the edge moves inwards until the cut fits: in that example x = 0.1 would
        // start at -312 and becomes 0.
        float left = Math.Clamp(x * square.Width - width / 2, 0, square.Width - width),
            top = Math.Clamp(y * square.Height - height / 2, 0, square.Height - height);
        using var cut = PictureFiles.Scaled(square, new SKRect(left, top, left + width, top + height), shape.Width, shape.Height);
        using var canvas = new SKCanvas(cut);
        if (icon.Length > 0) Sign(canvas, shape, icon);
        canvas.Flush();
        return PictureFiles.Jpeg(cut, 76);
    }

    /// <summary>A white sign at the foot, on a soft shade that keeps it readable.</summary>
    private static void Sign(SKCanvas canvas, Kind shape, string icon)
    {
        const float part = 0.3f;
        // Centred across, with its middle at 81% of the height: on a tile of 432 by 600 the sign
        // is 129.6 wide and starts at 151.2, 421.2.
        float side = shape.Width * part, left = (shape.Width - side) / 2, top = shape.Height * 0.81f - side / 2;
        // Clear down to half the height, then darker towards the foot, up to an alpha of 150.
        using var shade = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new SKPoint(0, shape.Height * 0.5f), new SKPoint(0, shape.Height),
                [Shade.WithAlpha(0), Shade.WithAlpha(150)], SKShaderTileMode.Clamp),
        };
        canvas.DrawRect(0, 0, shape.Width, shape.Height, shade);
        using var path = Easel.Icon(icon);
        using var white = Easel.Fill(SKColors.White);
        // Comes after the shade, which needs the unscaled canvas. Nothing is restored, so whatever
        // is drawn after Sign would be moved and scaled too.
        canvas.Translate(left, top);
        canvas.Scale(side / 256);
        canvas.DrawPath(path, white);
    }

    /// <summary>
    /// Has to stay a struct: Add reads Folder from the default value of an unknown kind, which
    /// would throw on a null reference.
    /// </summary>
    private readonly record struct Kind(string Folder, int Width, int Height);
}
