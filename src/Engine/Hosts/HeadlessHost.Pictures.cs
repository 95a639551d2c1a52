using SkiaSharp;

namespace QuietPieces.Engine;

public sealed partial class HeadlessHost
{
    /// <summary>The picture a player would see, in a window of this size. Without one it has the shape of the window as it is.</summary>
    public void SavePng(string path, int width = 0, int height = 0)
    {
        if (width <= 0) (width, height) = ((int)(Screen.Window.Width / 2), (int)(Screen.Window.Height / 2));
        using var surface = Picture(width, height);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    /// <summary>One pixel of that picture, counted from its top left corner.</summary>
    public Color32 Pixel(int x, int y, int width = 0, int height = 0)
    {
        using var surface = Picture(width, height);
        using var pixels = surface.PeekPixels();
        var color = pixels.GetPixelColor(x, y);
        return new Color32(color.Red, color.Green, color.Blue, color.Alpha);
    }

    private static SKSurface Picture(int width, int height)
    {
        if (width <= 0) (width, height) = (Screen.Width / 2, Screen.Height / 2);
        LayoutPass.Run();
        var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Renderer.Draw(surface.Canvas, width, height);
        return surface;
    }
}
