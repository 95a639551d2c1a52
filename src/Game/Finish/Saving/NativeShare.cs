namespace QuietPieces.Game.Finish;

public enum NativeShareType
{
    Image,
    Video,
}

/// <summary>Hands a picture to other programs.</summary>
public static class NativeShare
{
    private const int ShareTitle = 104048;
    private const float UsualSeconds = 3, PathSeconds = 8;

    /// <summary>The answer tells whether the others can have it.</summary>
    public static void share(NativeShareType type, string path, string message, Action<bool> callback)
    {
        if (type != NativeShareType.Image)
        {
            callback(false);
            return;
        }

        PermissionChecker.Instance.CheckStoragePermission(() => Platform.Shell.Share(path, QelLanguage.GetTextWithId(ShareTitle, "Quiet Pieces"), message, shared =>
        {
            ShowResultToast(shared.Copied, shared.Shown ? null : path);
            callback(shared.Copied);
        }));
    }

    /// <summary>Where nothing opens its folder, the player hears where the file lies.</summary>
    public static void ShowResultToast(bool success, string? path = null)
    {
        string text = success ? QelLanguage.GetTextWithId(5001322, "Copied. Paste it wherever you like") : QelLanguage.GetTextWithId(5001323, "The picture can't be copied");
        bool tells = path is not null && File.Exists(path);
        if (tells) text += "\n" + QelLanguage.Format(5003324, "The file is in {0}", Path.GetDirectoryName(path)!);
        var data = new BaseDataToast(text, tells ? PathSeconds : UsualSeconds);
        if (success) MgrToast.ShowToast<ToastUIDoneTips01_2>(data);
        else MgrToast.ShowToast<ToastUIDoneTips01_3>(data);
    }
}
