namespace QuietPieces.Game.Thumbnails;

public partial class PictureItem
{
    private const string MaskPath = "Prefab/uGUI/ImageCell/JigsawColorMask";
    private Image? _jigsawCoverImage;
    private Image? _jigsawColorMask;

    public static bool JigsawColorMaskEnable => DeviceUtils.CheckDeviceSwitch("jigsaw_texture_mask_switch", false);

    /// <summary>The picture of a day that is still a secret.</summary>
    public bool IsNeedShowDailyMask => _pictureMeta is { IsPainted: false };

    public static Image? CreateJigsawMask(SceneObject parent)
    {
        if (CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(MaskPath), parent) is not { } mask) return null;
        mask.Name = "ColorMask";
        mask.SiblingIndex = int.MaxValue;
        return mask.Get<Image>();
    }

    public void SetJigsawCoverImageVisible(bool visible)
    {
        // The place in the list may still have the cover of the picture before.
        visible = visible && _pictureMeta is { } picture && DailyPuzzleModelControl.Instance.HideModelSwitch && DailyPuzzleModelControl.Instance.CheckIsDailyPic(picture.GetID());
        if (_jigsawCoverImage is not null)
        {
            _jigsawCoverImage.Enabled = visible;
            return;
        }

        if (!visible) return;
        // Over the picture, as large as it is, and below all that is said about it. Where a card cuts that, nothing of it looks out at the sides.
        bool isCut = CacheImage.display is { Square: true };
        _jigsawCoverImage = CacheImage.Owner.Child("CoverImage").Stretch().Add<Image>();
        (_jigsawCoverImage.Sprite, _jigsawCoverImage.Radius) = (StaticResourceLoader.Load<Sprite>("ResArt/Image/Jigsaw/imgHidecover"), isCut ? 0 : Corner);
    }

    public void TryAddJigsawColorMask()
    {
        if (JigsawColorMaskEnable && _jigsawColorMask is null) _jigsawColorMask = CreateJigsawMask(CacheImage.Owner);
    }

    public void SetJigsawImageMask(bool hidden)
    {
        if (_jigsawColorMask is null || _pictureMeta is not { } picture) return;
        _jigsawColorMask.Color = hidden || picture.IsPainted ? Color.Clear : UIColorHelper.JigsawColorMask(false, picture.IsUserOwnPic);
    }

    private void SetPaintedJigsawImageMask()
    {
        if (_jigsawColorMask is null || CacheImage.GetDefaultDisplayModule()?.DisplayImage.Material is not { } material) return;
        material.Set("_TransparentCoverIndex", _jigsawColorMask.Color == UIColorHelper.JigsawFullMaskColor ? 2 : 1);
    }
}
