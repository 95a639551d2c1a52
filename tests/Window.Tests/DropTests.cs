using QuietPieces.Base.Ui;
using QuietPieces.Game.Gallery;

namespace QuietPieces.Window.Tests;

public class DropTests
{
    [WindowFact]
    public void TheFirstPhotoThatIsDroppedIsEditedAndAFolderIsNone()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            string tall = Photo(data, "höhe 1.png", 600, 900), wide = Photo(data, "wide.png", 900, 600);
            using var game = new WindowGame(data, "--window", "900x1200");
            game.RunUntil(static () => Hands.Seen("PictureItem").Count > 0);
            game.Drop(Directory.CreateDirectory(Path.Combine(data, "photos")).FullName);
            game.RunUntil(static () => MgrUI.instance.UIToast.Children.Count > 0);
            Assert.IsNotType<OwnPicEditor>(MgrUI.instance.GetTopSlide());

            game.Drop(tall);
            game.RunUntil(static () => Shape() is < 1);
            game.Drop(wide, tall);
            game.RunUntil(static () => Shape() is > 1);
            game.Run(0.5f);
            Assert.True(Shape() > 1);
            game.Save("drop");
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    private static float? Shape() => Hands.Find("**/OwnImage")?.Get<RawImage>()?.Texture is { } photo ? (float)photo.Width / photo.Height : null;

    private static string Photo(string folder, string name, int width, int height)
    {
        string path = Path.Combine(folder, name);
        var pixels = new PixelBuffer(width, height);
        File.WriteAllBytes(path, pixels.ToTexture().ToPng());
        return path;
    }
}
