using System.IO.Compression;
using System.Text;
using System.Text.Json;
using QuietPieces.Base.Images;
using QuietPieces.Base.Tables;
using QuietPieces.Engine;

namespace QuietPieces.Content;

/// <summary>What makes a picture playable: its bundle, two colours, two thumbnails; and the index of all these files.</summary>
internal static class PictureFiles
{
    private const int LargestSide = 2048;
    private const int SmallestSide = 1000;

    /// <summary>A heavier one ships as WebP: the difference can't be seen, and the game stays light.</summary>
    private const int LargestPlainFile = 800_000;
    private const int ThumbnailSide = 512;
    private const string PresentsTag = "pic/tag_888.png", AllTag = "pic/All1_icon.png";

    /// <summary>The paths of all files below content/, for the index.</summary>
    public static List<string> Add(Workshop shop, List<Picture> pictures)
    {
        foreach (var picture in pictures)
        {
            string key = $"{shop.HashOf(picture.Path)} {picture.Id} {picture.Centre}";
            shop.Add([$"content/ab/{picture.Id}_a", $"content/data/{picture.Id}_pdata_36.json", $"content/pic/{picture.Dir}it.png", $"content/pic/{picture.Dir}i.png"], key, () => Make(picture));
        }

        // A picture that no earlier tag shows, of those that come to the feed last: the first ones lie right below the tags.
        var taken = new HashSet<string>();
        int[] themes = [.. PictureList.Themes().Values.Order()];
        foreach (int number in themes)
        {
            var best = pictures.Where(p => p.Categories.Contains(number) && !taken.Contains(p.Id)).OrderBy(p => p.Categories[0] == number ? 0 : 1)
                .ThenByDescending(static p => p.Sent, StringComparer.Ordinal).ThenBy(static p => p.Order).FirstOrDefault();
            if (best is null) continue;
            taken.Add(best.Id);
            AddTag(shop, $"pic/tag_{number}.png", best);
        }

        // All pictures together are a theme, too, where settings want it.
        var any = pictures.Find(p => p.Categories.Length > 0 && !taken.Contains(p.Id));
        if (any is not null) AddTag(shop, AllTag, any);

        // Presents are in no category. The first of their table stands for all.
        string? first = File.ReadLines(Sources.At("tables", "CMS", "cms_bonus_pics.csv")).ElementAtOrDefault(QelCSVUtil.DataStart)?.Split(',').ElementAtOrDefault(1);
        var present = pictures.Find(p => p.Id == first);
        if (present is not null) AddTag(shop, PresentsTag, present);

        return
        [
            .. pictures.SelectMany(static p => new[] { $"ab/{p.Id}_a", $"data/{p.Id}_pdata_36.json", $"pic/{p.Dir}it.png", $"pic/{p.Dir}i.png" }),
            .. themes.Select(static c => $"pic/tag_{c}.png"),
            .. any is null ? Array.Empty<string>() : [AllTag],
            .. present is null ? Array.Empty<string>() : [PresentsTag],
        ];
    }

    private static void AddTag(Workshop shop, string path, Picture picture)
    {
        string name = "content/" + Path.ChangeExtension(path, null);
        if (IconSprites.IconOf(name) is not { } icon)
        {
            shop.Faults.Add(IconSprites.List, 1, "QP20", $"{name} has no icon");
            return;
        }

        string sign = Sources.At("icons", icon + ".svg");
        // Where the icons are made, a missing one is named with its line.
        if (File.Exists(sign)) shop.Add("content/" + path, $"{shop.HashOf(picture.Path)} {icon} {shop.HashOf(sign)}", () => Tag(picture, icon));
    }

    /// <summary>Square, upright, in sRGB, at most 2048 pixels.</summary>
    public static SKBitmap Square(Picture picture) => Open(picture, File.ReadAllBytes(picture.Path)).Square;

    private static byte[][] Make(Picture picture)
    {
        byte[] file = File.ReadAllBytes(picture.Path);
        var (square, asItIs) = Open(picture, file);
        using (square)
        {
            if (!asItIs)
            {
                using var data = square.Encode(SKEncodedImageFormat.Webp, 86);
                file = data.ToArray();
            }

            using var small = Scaled(square, new SKRect(0, 0, square.Width, square.Height), ThumbnailSide);
            using var plain = Plain(small);
            return [Scrambled(picture.Id, Zip((asItIs ? "original.jpg" : "original.webp", file))), Colours(small), Jpeg(small), Jpeg(plain)];
        }
    }

    private static (SKBitmap Square, bool AsItIs) Open(Picture picture, byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null) throw Fault(picture, "is no picture");
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (width > 20_000 || height > 20_000) throw Fault(picture, $"has {width} × {height} pixels");
        if (Math.Min(width, height) < SmallestSide) throw Fault(picture, $"has {width} × {height} pixels; the short side needs {SmallestSide}");
        bool jpeg = codec.EncodedFormat == SKEncodedImageFormat.Jpeg;
        // One that comes in passes and was cut off still opens. Behind the end of a whole one a phone may have left something of its own.
        if (jpeg && PhotoKinds.LacksPasses(file)) throw Fault(picture, "is cut off");
        bool opaque = codec.Info.IsOpaque;
        var whole = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, opaque ? SKAlphaType.Opaque : SKAlphaType.Premul, SKColorSpace.CreateSrgb()));
        if (codec.GetPixels(whole.Info, whole.GetPixels()) != SKCodecResult.Success)
        {
            whole.Dispose();
            throw Fault(picture, "is damaged");
        }

        if (!opaque)
        {
            // Pieces of a puzzle have no holes.
            using var canvas = new SKCanvas(whole);
            canvas.DrawColor(SKColors.White, SKBlendMode.DstOver);
        }

        bool upright = codec.EncodedOrigin is SKEncodedOrigin.TopLeft or 0;
        if (upright && width == height && width <= LargestSide) return (whole, jpeg && file.Length <= LargestPlainFile && codec.Info.ColorSpace is null or { IsSrgb: true });
        using (whole)
        {
            using var turned = upright ? null : Turned(whole, codec.EncodedOrigin);
            var from = turned ?? whole;
            int side = Math.Min(from.Width, from.Height);
            float x = Math.Clamp(MathF.Round(picture.Centre.X * from.Width - side / 2f), 0, from.Width - side),
                y = Math.Clamp(MathF.Round(picture.Centre.Y * from.Height - side / 2f), 0, from.Height - side);
            return (Scaled(from, new SKRect(x, y, x + side, y + side), Math.Min(side, LargestSide)), false);
        }
    }

    public static SKBitmap Scaled(SKBitmap from, SKRect part, int side) => Scaled(from, part, side, side);

    public static SKBitmap Scaled(SKBitmap from, SKRect part, int width, int height)
    {
        var result = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var canvas = new SKCanvas(result);
        using var image = SKImage.FromBitmap(from);
        // The halved copies that a strong reduction needs would blur a slight one.
        var sampling = part.Width < width * 2 ? new SKSamplingOptions(SKCubicResampler.Mitchell) : new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        canvas.DrawImage(image, part, new SKRect(0, 0, width, height), sampling, null);
        return result;
    }

    private static SKBitmap Turned(SKBitmap whole, SKEncodedOrigin origin)
    {
        bool lies = origin.SwapsSides();
        int width = lies ? whole.Height : whole.Width, height = lies ? whole.Width : whole.Height;
        var result = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var canvas = new SKCanvas(result);
        canvas.SetMatrix(origin.Matrix(width, height));
        canvas.DrawBitmap(whole, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), null);
        return result;
    }

    private static FaultException Fault(Picture picture, string text) => new(PictureList.File, picture.Line, "QP12", $"{picture.File} {text}");

    public static byte[] Scrambled(string id, byte[] file)
    {
        byte key = PaintUtils.GetHashByte(id);
        for (int i = 0; i < file.Length; i++) file[i] ^= key;
        return file;
    }

    /// <summary>Stored entries, the same bytes on every day.</summary>
    public static byte[] Zip(params (string Name, byte[] Bytes)[] entries)
    {
        using var stream = new MemoryStream();
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, bytes) in entries)
            {
                var entry = archive.CreateEntry(name, CompressionLevel.NoCompression);
                entry.LastWriteTime = new DateTimeOffset(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
                entry.ExternalAttributes = 0;
                using var to = entry.Open();
                to.Write(bytes);
            }
        }

        return stream.ToArray();
    }

    /// <summary>Nearly grey, and a little lighter.</summary>
    private static SKBitmap Plain(SKBitmap small)
    {
        const float keep = 0.12f, light = 0.1f, scale = 1 - light;
        static float Of(float own, float weight) => scale * (keep * own + (1 - keep) * weight);
        var grey = new SKBitmap(small.Info);
        using var canvas = new SKCanvas(grey);
        using var filter = SKColorFilter.CreateColorMatrix(
        [
            Of(1, .299f), Of(0, .587f), Of(0, .114f), 0, light,
            Of(0, .299f), Of(1, .587f), Of(0, .114f), 0, light,
            Of(0, .299f), Of(0, .587f), Of(1, .114f), 0, light,
            0, 0, 0, 1, 0,
        ]);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.DrawBitmap(small, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), paint);
        return grey;
    }

    public static byte[] Jpeg(SKBitmap pixels, int quality = 85)
    {
        using var data = pixels.Encode(SKEncodedImageFormat.Jpeg, quality);
        return data.ToArray();
    }

    /// <summary>The largest group of colours, and the one farthest from it that still covers a tenth.</summary>
    public static byte[] Colours(SKBitmap picture)
    {
        using var tiny = Scaled(picture, new SKRect(0, 0, picture.Width, picture.Height), 48);
        Vector3[] pixels = [.. tiny.Pixels.Select(p => new Vector3(p.Red, p.Green, p.Blue))];
        Vector3[] middles = [.. Enumerable.Range(0, 5).Select(i => pixels.OrderBy(p => p.X + p.Y + p.Z).ElementAt((2 * i + 1) * pixels.Length / 10))];
        int[] counts = new int[5];
        for (int round = 0; round < 12; round++)
        {
            var groups = pixels.GroupBy(p => Enumerable.Range(0, 5).MinBy(i => Vector3.DistanceSquared(p, middles[i]))).ToList();
            counts = new int[5];
            foreach (var group in groups) (middles[group.Key], counts[group.Key]) = (group.Aggregate(Vector3.Zero, (a, b) => a + b) / group.Count(), group.Count());
        }

        int main = Array.IndexOf(counts, counts.Max());
        int second = Enumerable.Range(0, 5).Where(i => i != main && counts[i] >= pixels.Length / 10).DefaultIfEmpty(main).MaxBy(i => Vector3.DistanceSquared(middles[i], middles[main]));
        string Of(int i) => $"[{(int)middles[i].X},{(int)middles[i].Y},{(int)middles[i].Z}]";
        return Encoding.UTF8.GetBytes($"{{\"finishedColor\":[{Of(main)},{Of(second)}]}}");
    }

    private static byte[] Tag(Picture picture, string icon)
    {
        const int side = 304, corner = 72, iconSide = 136;
        using var square = Square(picture);
        using var small = Scaled(square, new SKRect(0, 0, square.Width, square.Height), side);
        using var easel = new Easel(side, side);
        easel.Canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, side, side), corner), SKClipOperation.Intersect, true);
        // Out of focus, and darker where the sign lies on it.
        using var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(2.5f, 2.5f, SKShaderTileMode.Clamp) };
        easel.Canvas.DrawBitmap(small, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), soft);
        using var dim = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new SKPoint(side / 2f, side / 2f), side * 0.62f, [SKColor.Parse("#1E140A").WithAlpha(84), SKColor.Parse("#1E140A").WithAlpha(0)],
                SKShaderTileMode.Clamp),
        };
        easel.Canvas.DrawRect(0, 0, side, side, dim);
        easel.DrawIcon(icon, (side - iconSide) / 2f, (side - iconSide) / 2f, iconSide, SKColors.White);
        return easel.Png();
    }
}
