namespace QuietPieces.Game.Thumbnails;

public partial class PictureItem
{
    private const string Styles = "Prefab/uGUI/ImageCell/Style/";
    private CompleteIcon? _completeIcon;
    private NewIcon? _newIcon;
    private PictureTypeIcon? _typeIcon;
    private PictureProgressIcon? _progressIcon;
    private PictureItemCover? _cover;
    private PictureItemBorder? _border;
    private TopRightIcon? _topRightIcon;

    /// <summary>By their ids: pictures that had to be earned, and were.</summary>
    public static HashSet<string> UnlockedToday { get; } = [];

    /// <summary>The slot of the feed whose picture has to be earned.</summary>
    public static bool IsRewardPicture(PictureMeta picture, ItemSource? source) =>
        source is { IsRewardPosition: true } && source.CurPageType == PageSourceType.Today && !picture.IsPainted
        && !MyArtManager.instance.IsInMyArt(picture) && !UnlockedToday.Contains(picture.GetID());

    /// <summary>All badges, from the picture as it is now.</summary>
    public void UpdateDisplay()
    {
        if (!this.Alive() || _pictureMeta is not { } picture) return;
        bool finished = picture.IsPictureFinished || _pictureIconStyle.IsDone;
        _completeIcon?.SetStyle(finished ? _pictureIconStyle.CompleteIconStyle : CompleteIconStyle.Invisible, GetJigsawHighestFinishedDifficult());
        bool corner = finished && JigsawRepository.FinishedPicIconType == (int)JigsawRepository.FinishedPicIconStyleEnum.Subscripts;
        _typeIcon?.SetType(_showIcon && !corner ? picture.GetMarkType() : IconMarkType.NoHave, picture, _source);
        _progressIcon?.SetProgressEnable(picture.IsPainting && !finished);
        if (picture.IsPainting) _progressIcon?.UpdateProgress(picture.GetProgress());
        _newIcon?.SetStyle(picture.IsNew(_source) ? _pictureIconStyle.NewIconStyle : NewIconStyle.Invisible);
        _cover?.UpdatePictureItemCover(PicCoverStyle.None);
        UpdateTopRightIcon();
        UpdateBorder();
        SetJigsawCoverImageVisible(IsNeedShowDailyMask && CacheImage.GetLoadingStatus() == CacheImage.LoadingStatus.FinishWithSuccess);
        if (_completeIcon is not null) _completeIcon.Owner.SiblingIndex = int.MaxValue;
    }

    public void SetPictureIconStyle(PictureIconStyle style)
    {
        _newIcon?.SetStyle(style.NewIconStyle);
        _completeIcon?.SetStyle(style.CompleteIconStyle, GetJigsawHighestFinishedDifficult());
    }

    public void UpdateTopRightIcon()
    {
        var style = IsRewardPicture(_pictureMeta!, _source) ? PicTopRightIconStyle.RewardLock : PicTopRightIconStyle.None;
        if (_topRightIcon is null && style != PicTopRightIconStyle.None) LoadTopRightIcon();
        _topRightIcon?.SetStyle(style);
        // They share a corner.
        _typeIcon?.Owner.Active = style == PicTopRightIconStyle.None;
    }

    public void LoadTopRightIcon() => _topRightIcon = StaticResourceLoader.Load<SceneObject>(Styles + "PictureItemTopRightIcon")?.Clone(Owner).Get<TopRightIcon>();

    public void UpdateBorder() => _border?.UpdateBorder(PicBorderStyle.Normal, _pictureMeta!);

    private void FindBadges()
    {
        _completeIcon = Owner.Find("Complete")?.Get<CompleteIcon>();
        _newIcon = Owner.Find("New")?.Get<NewIcon>();
        _progressIcon = Owner.Find("Progress")?.Get<PictureProgressIcon>();
        _cover = Owner.Find("Cover")?.Get<PictureItemCover>();
        _border = Owner.Find("Border")?.Get<PictureItemBorder>();
        _typeIcon = StaticResourceLoader.Load<SceneObject>(Styles + "PictureItemIcon")?.Clone(Owner).Get<PictureTypeIcon>();
        if (_typeIcon is not null)
        {
            Texts.Add(_typeIcon.Text);
            if (_typeIcon.NewText is { } more) Texts.Add(more);
        }

        if (_cover is not null) _cover.Owner.SiblingIndex = int.MaxValue;
        if (_border is not null) _border.Owner.SiblingIndex = int.MaxValue;
        SetPictureIconStyle(_pictureIconStyle);
    }
}
