namespace QuietPieces.Game.Gallery;

/// <summary>Asks where the photo comes from.</summary>
public sealed partial class SelectSourceOwnPicPanel : BaseAlertUI
{
    /// <summary>What the prints on the tile show: two dogs, a lake, a goat.</summary>
    private static readonly (string Print, string Picture)[] Prints = [("Left", "1005"), ("Middle", "1050"), ("Right", "1038")];
    private SceneObject _useCameraBtn = null!;
    private SceneObject _useGalleryBtn = null!;
    private SceneObject _closeBtn = null!;

    public override PageSourceType GetDefaultPageName() => PageSourceType.BaseAlert;

    protected override string GetPrefabPath() => PanelPath;

    protected override bool initUI()
    {
        var box = panel.Find("PopupPanel")!;
        popupPanel = box.Transform;
        (_useCameraBtn, _useGalleryBtn, _closeBtn) = (box.Find("BtnPanel/UseCameraBtn")!, box.Find("BtnPanel/UseGalleryBtn")!,
            box.Find("CloseBtn")!);
        ShowCamera(box, Platform.Shell.HasCamera);
        foreach (var (print, id) in Prints)
        {
            if (QelPictureMetaMgr.instance.GetStoryRelatedPicMeta(id) is not { } picture) continue;
            var (url, des) = BasePictureItem.GetDisplayInfo(PictureDisplayEnum.Complete, picture, smallIcon: false);
            _useGalleryBtn.Part<CacheImage>(print + "/Picture")
                .SetNewInfo(url, des, cacheImageDisplayArgs: CacheImageDisplayArgs.ClearNoRadius);
        }

        return base.initUI();
    }

    protected override void AddButtonAction()
    {
        OnClick(_useCameraBtn, OnCameraBtnClick);
        OnClick(_useGalleryBtn, OnGalleryBtnClick);
        OnClick(_closeBtn, OnCloseBtnClick);
        OnClick(panel, OnCloseBtnClick);
    }

    protected override void RemoveButtonAction()
    {
        OnClick(_useCameraBtn, null);
        OnClick(_useGalleryBtn, null);
        OnClick(_closeBtn, null);
        OnClick(panel, null);
    }

    private static void OnCameraBtnClick()
    {
        // It would open the camera once more.
        MgrInput.DropDoubleClick();
        AudioManager.Instance.PlayWithKey("zun_button_click_audio", finished: PhotoImport.TakePicture);
        LogClickAction("take_pic_click");
    }

    private static void OnGalleryBtnClick()
    {
        AudioManager.Instance.PlayWithKey("zun_button_click_audio", finished: PhotoImport.PickImage);
        LogClickAction("local_pic_click");
    }

    private static void LogClickAction(string action) =>
        QelAppLogUtil.LogAppAction(action, QelAppLogUtil.PLATFORM_ES, "click_source", $"{MyArtManager.instance.SelectedTag.Tag}");

    private void OnCloseBtnClick()
    {
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        MgrToast.Clear();
        PopThen(null);
    }
}
