using QuietPieces.Game.Spare;

namespace QuietPieces.Game.Workbench;

/// <summary>Every page that can follow a finished picture: for the one that the player finished last, or for a picture that ships.</summary>
public sealed class FinishPagesRoom : Room
{
    private const string Template = "Workbench/FinishPages/Start", PictureId = "1004";

    public override string Name => "Finish pages";

    public override RoomGroup Group => RoomGroup.Finish;

    public override IEnumerable<(string Name, Action Open)> Entries => Doors();

    public override void Build(SceneObject page)
    {
        StoryRoom.StartGame();
        if (!StoryModelControl.Instance.ConfigSwitch) StoryModelControl.Instance.Init();
        MgrUI.instance.InitUI<FinishPagesRoomPage>();
        page.With<StoryRoom.Leaving>();
    }

    /// <summary>The debug menu has the same doors.</summary>
    public static IEnumerable<(string Name, Action Open)> Doors()
    {
        yield return ("Well done", static () => Open<JigsawWellDoneFinishPage>(PicturePopupType.Finishing));
        yield return ("Well done, from a list", static () => Open<JigsawWellDoneFinishedPage>(PicturePopupType.Finished));
        yield return ("Well done, with replay", static () => Open<JigsawWellDoneFinishedPage>(PicturePopupType.Finished, replay: true));
        yield return ("Wave", static () => Open<PictureFinishingView>(PicturePopupType.Finishing));
        yield return ("Wave, from a list", static () => Open<PictureFinishedView>(PicturePopupType.Finished));
        yield return ("Wave, with replay", static () => Open<PictureFinishingView>(PicturePopupType.Finishing, replay: true));
        yield return ("Wallpaper", static () => Open<WallpaperFinishingView>(PicturePopupType.Finishing));
        yield return ("Wallpaper, from a list", static () => Open<WallpaperFinishedView>(PicturePopupType.Finished));
        yield return ("With an advert", static () => Open<PictureFinishingViewWithAD>(PicturePopupType.Finishing));
        if (StoryModelControl.Instance.ConfigSwitch)
        {
            yield return ("Picture of a story", static () => OpenStory(PicturePopupType.Finishing));
            yield return ("Picture of a story, from a list", static () => OpenStory(PicturePopupType.Finished));
        }

        yield return ("Offer to remove the mark", static () =>
        {
            var picture = DebugShowAlertUi.AnyPicture();
            bool isRemoved = picture.IsWatermarkRemoved();
            RemoveWatermarkAlert.Push(picture, RemoveWatermarkAlert.AlertSource.waterMark, null);
            OpenPages.ThenUndo(() => picture.SetPicturePopupWatermarkRemoved(isRemoved));
        });
        yield return ("Half of it", static () => JigsawHalfCompleteEffectAlert.Show(new(IsHalf: true)));
        yield return ("All of it", static () => JigsawHalfCompleteEffectAlert.Show(new(IsHalf: false)));
        yield return ("Break", static () => MgrUI.instance.Push<PopupWithoutProps>());
    }

    private static void Open<T>(PicturePopupType type, bool replay = false) where T : BaseUI
    {
        if (MyArtManager.instance.GetCompletePictureMetas().FirstOrDefault()?.GetPictureMeta() is not { } picture)
        {
            OpenShipped<T>(type, replay);
            return;
        }

        var record = new JigsawPictureMeta(picture, new ItemSource(PageSourceType.Unknown));
        JigsawDecoderBase decoder = picture.IsUserOwnPic ? new JigsawNativeGalleryPicDecoder(record) : new JigsawGroupDecoder(record);
        // Its files may have been cleared away.
        decoder.FinishCallback += (code, resource) =>
        {
            if (code == 0) Open<T>(type, record, decoder, decoder.GetTexture2DWithIResource(resource), replay);
            else OpenShipped<T>(type, replay);
        };
        decoder.Start(picture);
    }

    private static void OpenShipped<T>(PicturePopupType type, bool replay, string id = PictureId) where T : BaseUI
    {
        var record = new JigsawPictureMeta(QelPictureMetaMgr.instance.GetPictureMeta(id)!, new ItemSource(PageSourceType.Unknown));
        Open<T>(type, record, new Colours(), RoomParts.Picture(id), replay);
    }

    /// <summary>The one where the player is in the book.</summary>
    private static void OpenStory(PicturePopupType type) =>
        OpenShipped<StoryPicturePopupView>(type, replay: false, StoryModelControl.Instance.CurrentContentItem.PicId);

    private static void Open<T>(PicturePopupType type, JigsawPictureMeta record, IColorRender colours, Texture? picture, bool replay) where T : BaseUI
    {
        var builder = new JigsawFinishedBuilder(type, record, colours, null) { ViewTexture = picture };
        if (replay) builder.InitReviewHistory(record, null!);
        MgrUI.instance.Push<T>(null, builder);
    }

    [Asset(Template)]
    private static SceneObject Start() => new SceneObject("Start").Stretch();

    private sealed class Colours : IColorRender
    {
        public Color MainColorWithBubbleAnimation() => Tokens.Coral;

        public Color SecondColorWithBubbleAnimation() => Tokens.Gold;
    }

    private sealed class FinishPagesRoomPage : BaseUI
    {
        public override PageSourceType GetPageName() => PageSourceType.Unknown;

        public override void OnCreated()
        {
            base.OnCreated();
            foreach (var (i, (name, open)) in Doors().Index())
                panel.Button(name, 660, 104, open).At(Anchor.Top, i % 2 * 700 - 350, -220 - i / 2 * 128);
        }

        protected override string GetPrefabPath() => Template;
    }
}
