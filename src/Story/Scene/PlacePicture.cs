namespace QuietPieces.Story;

/// <summary>A chapter's place as it is now, for lists and cards. While it is under repair that is how the player left it.</summary>
public static class PlacePicture
{
    public const int Width = 1416, Height = 680;
    private const int Quality = 86;
    private const string Wide = "_tab.png";

    /// <summary>What ships shows the place untouched, and whole. It also stands for a picture that was never kept, or is broken.</summary>
    public static void Show(CacheImage image, SceneData scene, Action? shown = null)
    {
        if (scene.IsFresh() || scene.Finished()) ShowShipped();
        else image.SetNewInfo("", PathOf(scene), shown, ShowShipped);

        void ShowShipped()
        {
            var file = scene.Finished() ? scene.After : scene.Before;
            image.SetNewInfo(WideOne(file.GetUrl()), WideOne(file.Path), shown);
        }
    }

    /// <summary>From now on it is shown everywhere. Its file is written meanwhile, and isn't waited for.</summary>
    /// <param name="place">The whole scene.</param>
    /// <param name="seen">How much of it the window shows, from its middle. Beyond that there is no ground below the things.</param>
    public static void Keep(SceneData scene, SceneObject place, float seen)
    {
        var whole = place.Transform.Rect;
        var size = new Vector2(whole.Width, whole.Width * Height / Width);
        var middle = new Vector2(whole.Center.X, whole.Top - scene.SceneRawMeta.CardTop - size.Y / 2);
        size *= MathF.Min(1, seen / whole.Width);
        var picture = Offscreen.Draw(place, Width, Height, Rect.FromCorners(middle - size / 2, middle + size / 2));
        string path = PathOf(scene);
        SingletonObj.CreateIns<QelDownloadManager>().IconManager.AddCachedImage("", path, picture);
        var pixels = PixelBuffer.Of(picture);
        Background.Run(() =>
        {
            using var copy = pixels.ToTexture();
            return QelFileUtil.WriteAllBytesAsync(path, copy.ToJpeg(Quality));
        }).Forget();
    }

    /// <summary>Beside the pictures that ship: a new version of the scene begins anew.</summary>
    private static string PathOf(SceneData scene) => scene.Before.Path[..^SceneData.BeforeIconSuffix.Length] + "_now.jpg";

    private static string WideOne(string picture) => picture.EndsWith(".png", StringComparison.Ordinal) ? picture[..^4] + Wide : picture;
}
