namespace QuietPieces.Game.Workbench;

/// <summary>Pages and dialogs of the gallery that no setting of this product shows.</summary>
public sealed class GalleryRoom : Room
{
    private const string Template = "Workbench/Gallery/Start";

    public override void Build(SceneObject page)
    {
        StoryRoom.StartGame();
        if (MgrUI.instance.GetTopSlide() is { } here) here.GetPanel().Show();
        else MgrUI.instance.InitUI<GalleryRoomPage>();
        page.With<StoryRoom.Leaving>();
    }

    [Asset(Template)]
    private static SceneObject Start() => new SceneObject("Start").Stretch();

    private static PictureMeta Picture() => QelPictureMetaMgr.instance.GetPictureMeta("1004")!;

    private sealed class GalleryRoomPage : BaseUI
    {
        public override PageSourceType GetPageName() => PageSourceType.Unknown;

        public override void OnCreated()
        {
            base.OnCreated();
            (string Name, Action Do)[] doors =
            [
                ("Gallery", static () => MgrUI.instance.Push<GalleryPage>()),
                ("All themes as tiles", static () => MgrUI.instance.Push<CategoryListSlide>()),
                ("Small page of a theme", static () =>
                CategoryActions.JumpToTodayCategory(QelXMaster.GetRawMeta<CmsCategoryRawMeta>(2)!, null)),
                ("Present", static () =>
                GiftAlterControl.TryShow<BonusImageControl>(new BonusImageModel(new BonusImageInfo(Picture())), true)),
                ("Locked picture", static () =>
                RewardPicturePopup.ShowAlert(Picture(), static () => MgrToast.ShowToast<ToastBottomError>(new BaseDataToast("Open")))),
                ("More puzzles", static () => MgrUI.instance.Push<JigsawReferralAlert>()),
                ("Own puzzles", static () =>
                MgrUI.instance.Push<MyArtGuideAlert>(null, new MyArtGuideAlertMeta(MyArtGuideAlertSource.PictureClick, "workbench"))),
                ("Hearts for later", static () => MgrUI.instance.Push<PreDownloadGuideAlert>()),
            ];
            for (int i = 0; i < doors.Length; i++) panel.Button(doors[i].Name, 700, 120, doors[i].Do).At(Anchor.Top, 0, -240 - i * 160);
        }

        protected override string GetPrefabPath() => Template;
    }

    /// <summary>The tab's page without a tab.</summary>
    private sealed class GalleryPage : BaseUI
    {
        public override PageSourceType GetPageName() => PageSourceType.GalleryAll;

        protected override string GetPrefabPath() => "Prefab/uGUI/PageGalleryNew/PageGallery1";

        protected override bool initUI()
        {
            panel.With<PageGallery1>();
            return base.initUI();
        }
    }
}
