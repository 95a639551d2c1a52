namespace QuietPieces.Game.Workbench;

/// <summary>Pages and dialogs of the gallery that no setting of this product shows.</summary>
public sealed class GalleryRoom : Room
{
    public override RoomGroup Group => RoomGroup.Gallery;

    public override IEnumerable<(string Name, Action Open)> Entries =>
    [
        ("Gallery", static () => DebugRoomPage.Open("Gallery", Gallery, RoomFit.Page)),
        ("All themes as tiles", static () => MgrUI.instance.Push<CategoryListSlide>()),
        ("Small page of a theme", static () => CategoryActions.JumpToTodayCategory(QelXMaster.GetRawMeta<CmsCategoryRawMeta>(2)!, null)),
        ("Present", static () => GiftAlterControl.TryShow<BonusImageControl>(new BonusImageModel(new BonusImageInfo(Picture())), true)),
        ("Locked picture", static () =>
            RewardPicturePopup.ShowAlert(Picture(), static () => MgrToast.ShowToast<ToastBottomError>(new BaseDataToast("Open")))),
        ("More puzzles", static () => MgrUI.instance.Push<JigsawReferralAlert>()),
        ("Own puzzles", static () =>
            MgrUI.instance.Push<MyArtGuideAlert>(null, new MyArtGuideAlertMeta(MyArtGuideAlertSource.PictureClick, "workbench"))),
        ("Camera", static () => MgrUI.instance.Push<TakePhotoPanel>(null, new Still())),
        ("Hearts for later", static () => MgrUI.instance.Push<PreDownloadGuideAlert>()),
    ];

    /// <summary>Presents and locked pictures want the game's own cards.</summary>
    public override void Build(SceneObject page)
    {
        RoomWorld.StartGame();
        GiftsRoom.StartHints();
        JigsawReferralMgr.Instance.SetParams();
        base.Build(page);
    }

    private static PictureMeta Picture() => QelPictureMetaMgr.instance.GetPictureMeta("1004")!;

    /// <summary>The tab's page without a tab.</summary>
    private static void Gallery(SceneObject page) =>
        StaticResourceLoader.Load<SceneObject>("Prefab/uGUI/PageGalleryNew/PageGallery1")!.Clone(page).With<PageGallery1>();

    /// <summary>A camera in front of which nothing moves.</summary>
    private sealed class Still : ICamera
    {
        private bool _isSeen;

        public CameraState State => CameraState.Ready;

        public Texture? TakePicture()
        {
            if (_isSeen) return null;
            _isSeen = true;
            return RoomParts.Picture("1004");
        }

        public void Dispose() => _isSeen = true;
    }
}
