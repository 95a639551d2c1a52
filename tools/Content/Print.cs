/*
 * Renders a picture cut into its pieces as a PNG, for one difficulty or for all of them. Run finds
 * the picture and settles the output paths, Pieces supplies the outlines, and Draw paints each
 * piece on an Easel. Outlines live in a unit square, which Draw scales to pixels.
 */
namespace QuietPieces.Content;

/// <summary>One picture, cut, as one image: for looking at the cut.</summary>
internal static class Print
{
    public static int Run(string id, string difficulty, string to, bool apart)
    {
        var picture = PictureList.Read(new Faults()).Find(p => p.Id == id);
        if (picture is null)
        {
            Console.Error.WriteLine($"There is no picture {id}");
            return 1;
        }

        // Without "all" the difficulty is the enum's number; text that is no number throws.
        IEnumerable<JigsawDifficulty> wanted = difficulty == "all"
            ? Enum.GetValues<JigsawDifficulty>().Where(static d => d != JigsawDifficulty.None)
            : [(JigsawDifficulty)int.Parse(difficulty, System.Globalization.CultureInfo.InvariantCulture)];
        foreach (var value in wanted)
        {
            string file = difficulty == "all" ? Path.Combine(to, $"{id}_{(int)value}.png") : to;
            // The full path is taken first, since a bare file name has an empty folder, which
            // CreateDirectory refuses.
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            File.WriteAllBytes(file, Draw(picture, value, apart));
        }

        return 0;
    }

    private static byte[] Draw(Picture picture, JigsawDifficulty difficulty, bool apart)
    {
        const int side = 1600, margin = 60;
        using var square = PictureFiles.Square(picture);
        using var image = SKImage.FromBitmap(square);
        // Share of the side by which pieces spread. Apart, the image is 1600 * 1.35 + 120 = 2280
        // wide; together, 1720.
        float gap = apart ? 0.35f : 0;
        using var easel = new Easel((int)(side * (1 + gap)) + 2 * margin, (int)(side * (1 + gap)) + 2 * margin);
        easel.Canvas.Clear(SKColor.Parse("#4F6F64"));
        // In units of the unit square, thinner as pieces get smaller: 100 pieces give 0.0035, or
        // 5.6 pixels.
        float rim = 0.035f / MathF.Sqrt(((JigsawDifficultyInfo)difficulty).PieceCount);
        using var dark = Easel.Stroke(SKColors.Black.WithAlpha(90), rim);
        using var light = Easel.Stroke(SKColors.White.WithAlpha(110), rim);
        foreach (var path in Pieces(difficulty))
        {
            using (path)
            {
                var middle = path.TightBounds;
                easel.Canvas.Save();
                // Each piece moves in proportion to its centre: one at 0.5 shifts by 280 pixels
                // when apart, by none otherwise.
                easel.Canvas.Translate(margin + middle.MidX * side * gap, margin + middle.MidY * side * gap);
                easel.Canvas.Scale(side);
                easel.Canvas.ClipPath(path, SKClipOperation.Intersect, true);
                easel.Canvas.DrawImage(image, new SKRect(0, 0, 1, 1), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), null);
                // The clip stays where it was set while the outline moves. Dark, a third of a rim
                // up and left, shows inside the right and lower edges; light then lands a third
                // down and right, inside the left and upper ones.
                easel.Canvas.Translate(-rim / 3, -rim / 3);
                easel.Canvas.DrawPath(path, dark);
                easel.Canvas.Translate(rim / 1.5f, rim / 1.5f);
                easel.Canvas.DrawPath(path, light);
                easel.Canvas.Restore();
            }
        }

        return easel.Png();
    }

    /// <summary>
    /// A negative row count marks a round cut, found by its number of pieces; First throws if none
    /// has that number.
    /// </summary>
    private static IEnumerable<SKPath> Pieces(JigsawDifficulty difficulty) =>
        JigsawUtility.GetRowCount(difficulty) < 0
            ? RoundCut.All.First(c => c.Pieces.Count == ((JigsawDifficultyInfo)difficulty).PieceCount).Paths()
            : SquareCut.Paths(JigsawPictureInfo.GenRandomInfo(difficulty, []));
}
