using QuietPieces.Base.Core;
using QuietPieces.Base.Downloads;
using SDL;
using SkiaSharp;

namespace QuietPieces.Window.Tests;

/// <summary>While nothing moves the game looks less often, and tidies up. The player's next move is as smooth as any other.</summary>
public class RestTests
{
    [WindowFact]
    public void AfterARestAListBeginsWithTheStepOfOneFrame()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            using var game = new WindowGame(data, "--window", "1000x1200", "--workbench", "Touch", "--draw", "memory");
            var content = Hands.Find("**/List/Content")!.Transform;
            game.Point(Hands.Find("**/List")!);
            var photo = new PixelBuffer(600, 600).ToTexture();
            content.Owner.Parent!.Child("Photo").Size(100, 100).With<RawImage>(i => i.Texture = photo);
            game.Run(3);
            // Or the first picture of a motion would have to shrink all of them again.
            Assert.True(SKGraphics.GetResourceCacheTotalBytesUsed() > 0);

            // A busy machine may be late with a frame, and hardly with three.
            float first = 0;
            for (int tries = 0; tries < 3 && first is < 10 or > 25; tries++)
            {
                game.Run(1.5f);
                float before = content.AnchoredPosition.Y;
                WindowGame.Turn(1);
                Thread.Sleep(40);
                game.RunUntil(() => content.AnchoredPosition.Y > before);
                first = content.AnchoredPosition.Y - before;
            }

            Assert.InRange(first, 10, 25);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>They stayed for as long as nothing moved, if the game came to rest before their half minute was over.</summary>
    [WindowFact]
    public void PicturesThatWereLeftGoWhileItRests()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            using var game = new WindowGame(data, "--workbench", "Touch");
            var left = new PixelBuffer(600, 600).ToTexture();
            left.HandOver();
            SingletonObj.CreateIns<QelDownloadManager>().IconManager.AddCachedImage("left", "", left);
            var tidying = game.Tidying();
            tidying.After(drew: true, 0);
            tidying.After(drew: false, 5);
            Assert.Equal((true, false), (left.Alive(), tidying.IsDone));
            GameLoop.Step(31, DateTime.UtcNow);
            tidying.After(drew: false, 36);
            Assert.Equal((false, true), (left.Alive(), tidying.IsDone));
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>It stayed bright all night, also while the game was minimised, and the computer never locked itself.</summary>
    [WindowFact]
    public void TheScreenOfAGameThatWasLeftOpenGoesDark()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            using var game = new WindowGame(data, "--workbench", "Touch");
            Assert.True(SDL3.SDL_ScreenSaverEnabled());
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }
}
