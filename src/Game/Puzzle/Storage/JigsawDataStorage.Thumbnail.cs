namespace QuietPieces.Game.Puzzle;

public sealed partial class JigsawDataStorage
{
    private const int ThumbnailSide = 512;

    /// <summary>What lists show of the finished picture; written once, off the main thread.</summary>
    public static void SaveCompleteThumbnail(string path, Texture texture)
    {
        if (File.Exists(path)) return;
        // The page may show the texture meanwhile, so the work has its own copy.
        var own = PixelBuffer.Of(texture);
        Background.Run(() =>
        {
            try
            {
                using var whole = own.ToTexture();
                using var small = whole.Resized(ThumbnailSide, ThumbnailSide);
                QelFileUtil.WriteAllBytesAsync(path, small.ToPng());
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, "Save png failed!" + e.Message, FatalLevel.Normal);
            }
        });
    }
}
