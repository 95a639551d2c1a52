using System.Globalization;
using System.IO.Compression;

namespace QuietPieces.Game.Workbench;

/// <summary>Two seconds of a sun that rises. No scene has a film yet, and the player wants to be tried.</summary>
internal static class MadeFilm
{
    private const int Pictures = 24, Width = 90, Height = 160;

    public static Bundle? Make()
    {
        var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            for (int i = 0; i < Pictures; i++)
            {
                using var to = zip.CreateEntry(string.Create(CultureInfo.InvariantCulture, $"{i:000}.png"), CompressionLevel.NoCompression).Open();
                to.Write(Draw(i / (Pictures - 1f)));
            }
        }

        file.Position = 0;
        return Bundle.Open(file);
    }

    private static byte[] Draw(float time)
    {
        var sun = new Vector2(Width / 2f, Height * (0.2f + 0.5f * time));
        var pixels = new Color32[Width * Height];
        for (int i = 0; i < pixels.Length; i++)
        {
            var sky = Color.Lerp(Tokens.Coral, Tokens.Paper, i / (float)pixels.Length);
            float light = Math.Clamp(20 - Vector2.Distance(sun, new Vector2(i % Width, i / Width)), 0, 1);
            pixels[i] = Color.Lerp(sky, Tokens.Gold, light);
        }

        using var picture = new Texture(Width, Height);
        picture.SetPixels(new RectInt(0, 0, Width, Height), pixels);
        return picture.ToPng();
    }
}
