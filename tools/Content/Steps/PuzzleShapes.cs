using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace QuietPieces.Content;

/// <summary>The outlines of all pieces: one atlas for the square cuts, and the four round cuts.</summary>
internal static class PuzzleShapes
{
    private const int Cells = 8;
    private const int CellSide = 512;
    private const float Design = 2048;

    /// <summary>All 64 outlines as text: whatever shows them is made anew when a curve changes.</summary>
    public static string Curves { get; } = Hash(Enumerable.Range(0, Cells * Cells).Select(c =>
    {
        using var path = PieceOutline.Piece(c);
        return path.ToSvgPathData();
    }));

    public static string Fingerprint(RoundCut cut) => Hash([.. cut.Paths().Select(p =>
    {
        using (p) return p.ToSvgPathData();
    }), .. cut.Pieces.Select(p => $"{p.Border} {p.Part}"), .. cut.Touching.Select(t => string.Join(' ', t))]);

    /// <summary>The names of the bundles with the round outlines: each ends with the hash of its cut.</summary>
    public static List<string> Add(Workshop shop)
    {
        var bundles = new List<string>();
        var square = Enum.GetValues<JigsawDifficulty>().Where(d => JigsawUtility.GetRowCount(d) > 0).Select(d => JigsawPictureInfo.GenRandomInfo(d, [])).ToList();
        string cuts = Hash(square.SelectMany(c => Enumerable.Range(0, c.PieceCount).Select(id => $"{c.GetNodeShape(id)}")));
        shop.Add("ResArt/Image/Jigsaw/jigsawShapeMask.png", Curves + cuts, () =>
        {
            foreach (var cut in square) CutCheck.Square(cut);
            return Outlines();
        });
        foreach (var cut in RoundCut.All)
        {
            string name = $"{cut.Name}_{Fingerprint(cut)[..8]}";
            shop.Add([$"assetbundles/jigsaw/{name}", $"ScriptableObject/Jigsaw/{cut.Name}.json"], name, () =>
            {
                CutCheck.Round(cut);
                var (atlas, list) = Atlas(cut);
                return [PictureFiles.Zip(("outlines.png", atlas), ("outlines.json", list)), Info(cut, name)];
            });
            bundles.Add(name);
        }

        return bundles;
    }

    private static string Hash(IEnumerable<string> parts) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(string.Join('\n', parts))));

    /// <summary>White is piece. Cells count from the bottom.</summary>
    private static byte[] Outlines()
    {
        using var pixels = new SKBitmap(new SKImageInfo(Cells * CellSide, Cells * CellSide, SKColorType.Gray8, SKAlphaType.Opaque));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear(SKColors.Black);
        using var white = Easel.Fill(SKColors.White);
        const float piece = CellSide / JigsawPictureInfo.MaskUvScaler, margin = (CellSide - piece) / 2;
        for (int cell = 0; cell < Cells * Cells; cell++)
        {
            using var path = PieceOutline.Piece(cell);
            canvas.Save();
            canvas.Translate(cell % Cells * CellSide + margin, (Cells - 1 - cell / Cells) * CellSide + margin);
            canvas.Scale(piece);
            canvas.DrawPath(path, white);
            canvas.Restore();
        }

        canvas.Flush();
        using var data = pixels.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    private static byte[] Info(RoundCut cut, string atlas) => JsonSerializer.SerializeToUtf8Bytes(new
    {
        atlas,
        mainDesignSize = new[] { Design, Design },
        pieceInfo = cut.Pieces.Select((p, id) =>
        {
            var box = Box(p);
            return new { id, flag = p.Border ? 1 : 0, fragment = p.Part, boundBox = new[] { box.Left, box.Bottom, box.Width, box.Height } };
        }),
        edges = cut.Touching,
    });

    /// <summary>One white outline per piece that fills exactly its box, two empty pixels between them.</summary>
    private static (byte[] Picture, byte[] List) Atlas(RoundCut cut)
    {
        const int widest = 4096, gap = 2;
        var places = new List<(int X, int Y, int Width, int Height)>();
        int x = gap, y = gap, row = 0, width = 0;
        foreach (var piece in cut.Pieces)
        {
            var box = Box(piece);
            int w = (int)MathF.Round(box.Width), h = (int)MathF.Round(box.Height);
            if (x + w + gap > widest) (x, y, row) = (gap, y + row + gap, 0);
            places.Add((x, y, w, h));
            x += w + gap;
            row = Math.Max(row, h);
            width = Math.Max(width, x);
        }

        using var easel = new Easel(width, y + row + gap);
        using var white = Easel.Fill(SKColors.White);
        for (int i = 0; i < cut.Pieces.Count; i++)
        {
            var box = Box(cut.Pieces[i]);
            using var path = cut.Pieces[i].Path();
            easel.Canvas.Save();
            easel.Canvas.ClipRect(new SKRect(places[i].X, places[i].Y, places[i].X + places[i].Width, places[i].Y + places[i].Height));
            easel.Canvas.Translate(places[i].X, places[i].Y);
            easel.Canvas.Scale(places[i].Width / box.Width, places[i].Height / box.Height);
            easel.Canvas.Translate(-box.Left, -box.Top);
            easel.Canvas.Scale(Design);
            easel.Canvas.DrawPath(path, white);
            easel.Canvas.Restore();
        }

        var list = places.Select((p, i) => new { name = $"piece_{i}", x = p.X, y = p.Y, width = p.Width, height = p.Height });
        return (easel.Png(), JsonSerializer.SerializeToUtf8Bytes(list));
    }

    private static SKRect Box(RoundCut.Piece piece)
    {
        using var path = piece.Path();
        var b = path.TightBounds;
        return new SKRect(MathF.Round(b.Left * Design), MathF.Round(b.Top * Design), MathF.Round(b.Right * Design), MathF.Round(b.Bottom * Design));
    }
}
