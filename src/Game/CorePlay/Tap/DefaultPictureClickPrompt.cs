namespace QuietPieces.Game.CorePlay;

/// <summary>A short message at the edge of the screen.</summary>
public sealed class DefaultPictureClickPrompt : IPictureClickPrompt
{
    public void PromptNoWifi()
    {
        bool needsLogin = CaptivePortalWatchDog.Instance.Status == CaptivePortalStatus.NeedLogin;
        MgrToast.ShowToast<ToastNoWifiTips>(needsLogin
            ? new BaseDataToast(108016, "The current WiFi requires authentication, please open the browser to verify.")
            : new BaseDataToast(108003, "Your network seems to have some problems."));
    }

    public void PromptPicNotReady() => MgrToast.ShowToast<ToastBottomError>(new BaseDataToast(108005, "Picture will be ready soon, please wait a second."));

    public void PromptPicNotFound() => MgrToast.ShowToast<ToastBottomError>(new BaseDataToast(0, "Sorry, we are having some temporary server issues."));
}
