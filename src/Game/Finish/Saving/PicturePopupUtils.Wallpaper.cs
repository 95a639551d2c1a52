namespace QuietPieces.Game.Finish;

public static partial class PicturePopupUtils
{
    /// <summary>Shows the middle of a picture on the player's desktop. The answer comes in any case, and a toast has told the player.</summary>
    public static async Task<bool> SetWallpaper(Texture? image)
    {
        if (image == null)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, "set wallpaper failure because the texture is empty", FatalLevel.Normal);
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
        return monitor is { Width: > 0, Height: > 0 } ? Write(image, picture => WallpaperFile.Write(picture, monitor, now)) : Task.FromResult<string?>(null);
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
