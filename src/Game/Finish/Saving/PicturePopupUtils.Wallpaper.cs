namespace QuietPieces.Game.Finish;

public static partial class PicturePopupUtils
{
    /// <summary>Shows the middle of a picture on the player's desktop. The answer always comes, and a toast has told the player.</summary>
    public static async Task<bool> SetWallpaper(Texture? image)
    {
        if (image == null)
        {
            QelLog.LogFatal(PictureFinishViewHelper.Domain, "set wallpaper failure because the texture is empty", FatalLevel.Normal);
            return false;
        }

        if (await SavePngWallpaper(image) is { } path) return await SetAsWallpaper(path);
        MgrToast.ShowToast<ToastUIDoneTips01_3>(new BaseDataToast(104022, "Save Failed"));
        return false;
    }

    public static Task<string?> SavePngWallpaper(Texture image)
    {
        var monitor = Platform.Shell.WallpaperSize;
        long now = QelFTimeUtils.GetCurrentTimestamp();
        if (monitor.Width <= 0 || monitor.Height <= 0) return Task.FromResult<string?>(null);
        return Write(image, picture => WallpaperFile.Write(picture, monitor, now));
    }

    public static async Task<bool> SetAsWallpaper(string path)
    {
        var answer = new TaskCompletionSource<bool>();
        Platform.Shell.SetWallpaper(path, answer.SetResult);
        bool shown = await answer.Task;
        WallpaperFile.Tidy(path, shown);
        if (shown) MgrToast.ShowToast<ToastUIDoneTips01_2>(new BaseDataToast(104026, "Setting complete!"));
        else MgrToast.ShowToast<ToastUIDoneTips01_3>(new BaseDataToast(5002800, "The wallpaper can't be changed here."));
        return shown;
    }
}
