namespace QuietPieces.Game.Downloads;

public enum ToastUiPreDownloadType
{
    QueueFull = 0,
    AddQueue = 1,
}

/// <summary>What becomes of a heart.</summary>
public sealed class ToastUiPreDownload : BaseToast
{
    private const string Path = "Prefab/PreDownload/ToastUiPreDownload";

    public static void PushToastIfNeeded(ToastUiPreDownloadType type)
    {
        if (!PreDownloadHelper.IsSwitch) return;
        MgrToast.ShowToast<ToastUiPreDownload>(type == ToastUiPreDownloadType.QueueFull
            ? new BaseDataToast(118013, "Too many pictures are downloading, please add other pictures later.")
            : new BaseDataToast(118011, "It will be downloaded when idle."));
    }

    protected override void setUrl() => url = Path;

    [Asset(Path)]
    private static SceneObject Template() => ToastTemplates.Pill(nameof(ToastUiPreDownload), "heart").At(Anchor.Bottom, 0, 190);
}
