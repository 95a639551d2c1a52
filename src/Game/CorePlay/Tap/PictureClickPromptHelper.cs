namespace QuietPieces.Game.CorePlay;

/// <summary>The words for a picture that doesn't open.</summary>
public static class PictureClickPromptHelper
{
    private static IPictureClickPrompt? _pictureClickPrompt;

    static PictureClickPromptHelper() => Statics.OnReset(static () => _pictureClickPrompt = null);

    public static void RegisterPictureClickPrompt(IPictureClickPrompt prompt) => _pictureClickPrompt = prompt;

    public static IPictureClickPrompt GetPictureClickPrompt() => _pictureClickPrompt ?? new DefaultPictureClickPrompt();

    /// <summary>A player's own photo lies on this computer: waiting brings nothing.</summary>
    public static void PromptNotReady(PictureMeta picture)
    {
        if (picture.IsUserOwnPic) MgrToast.ShowToast<ToastBottomError>(new BaseDataToast(5003443, "This photo can't be opened."));
        else GetPictureClickPrompt().PromptPicNotReady();
    }

    public static void PromptSavedGameHeld() => MgrToast.ShowToast<ToastBottomError>(new BaseDataToast(
        5001350, "Your saved game can't be read right now. Nothing is lost: please try again in a moment.", 5));

    /// <summary>A server that lacks the file is another matter than a network that is down.</summary>
    public static void OnFileFailedPrompt(string errorMessage, string? resourceId)
    {
        if (!errorMessage.Contains("404", StringComparison.Ordinal) && !errorMessage.Contains("403", StringComparison.Ordinal))
        {
            GetPictureClickPrompt().PromptNoWifi();
            return;
        }

        GetPictureClickPrompt().PromptPicNotFound();
        if (resourceId is not null)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Network, "Res not found: " + errorMessage, new() { ["id"] = resourceId }, FatalLevel.Normal);
        }
    }
}
