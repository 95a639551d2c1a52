namespace QuietPieces.Game.Downloads;

public enum PreDownloadGuideAlertSource
{
    PictureExit = 0,
    PreDownloadButtonClick = 1,
}

/// <summary>Says once what a heart is good for, after the first finished picture.</summary>
public sealed partial class PreDownloadGuideAlert : BaseAlertUI
{
    private const string _GuideAlertShowKey = "PreloadGuideAlertShowKey";
    private SceneObject _confirm = null!;
    private Action? _endCallback;

    /// <summary>The callback comes when it has gone, or at once where nothing is shown.</summary>
    public static bool PushGuideAlert(PreDownloadGuideAlertSource source, Action? endCallback)
    {
        if (!IsShow(source))
        {
            endCallback?.Invoke();
            return false;
        }

        QelPreferences.SetInt(_GuideAlertShowKey, 1);
        MgrUI.instance.Push<PreDownloadGuideAlert>(null, endCallback!);
        return true;
    }

    public static bool IsShow(PreDownloadGuideAlertSource source) =>
        PreDownloadHelper.IsSwitch && PreDownloadHelper.IsGuideSwitch && QelPreferences.GetInt(_GuideAlertShowKey) != 1
        && (source == PreDownloadGuideAlertSource.PreDownloadButtonClick || QelDataReportSave.GetTotalCompleteCount() > 0);

    public override PageSourceType GetDefaultPageName() => PageSourceType.PreDownloadGuideAlert;

    /// <summary>Also where it is closed together with other pages: the caller waits for it.</summary>
    public override void OnFinished()
    {
        base.OnFinished();
        _endCallback?.Invoke();
    }

    protected override string GetPrefabPath() => Path;

    protected override bool initUI()
    {
        _endCallback = _param is [Action then, ..] ? then : null;
        popupPanel = panel.Part<RectTransform>("Alert");
        _confirm = panel.Part<SceneObject>("Alert/ConfirmButton");
        PreDownloadReport.GuideAlertShow();
        return base.initUI();
    }

    protected override void AddButtonAction() => OnClick(_confirm, Close);

    protected override void RemoveButtonAction() => OnClick(_confirm, null);

    private void Close() => PopThen(null);
}
