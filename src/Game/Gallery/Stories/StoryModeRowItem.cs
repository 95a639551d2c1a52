namespace QuietPieces.Game.Gallery;

/// <summary>A picture of the chapter, and what it promises. Until it is open, a lock or a veil lies over it.</summary>
public sealed class StoryModeRowItem : Component
{
    private const int NextIsTold = 2, AllAreVeiled = 1, AllAreTold = 0;
    private static readonly Color Locked = UIColorHelper.BlackVnt1.WithAlpha(82 / 255f);
    [Setting] public Image _broder = null!;
    [Setting] public SceneObject _lockMaskRect = null!;
    [Setting] public Image _mask = null!;
    [Setting] public CacheImage _unPreviewPic = null!;
    [Setting] public SceneObject _lockBg = null!;
    [Setting] public Label _title = null!, _des = null!, _num = null!;
    [Setting] public CanvasGroup _words = null!;
    [Setting] public PictureItem _pictureItem = null!;
    [Setting] public CanvasGroup _trail = null!;
    private StoryContentItemMeta _content = null!;

    public void Init(StoryContentItemMeta content, Color theme, PictureItemBuilder builder)
    {
        _content = content;
        _num.Text = $"{content.Index + 1}";
        _num.Color = StoryModeTemplate.AccentOf(content.ParentChapterItem.ParentBookItem);
        foreach (var dot in _trail.Owner.Children) dot.Part<Image>().Color = _num.Color.WithAlpha(dot.Part<Image>().Color.A);
        _mask.Color = theme.WithAlpha(89 / 255f);
        StoryModeTemplate.Show(_unPreviewPic, content.ParentChapterItem.GetStoryThumbDefault(), CacheImageDisplayArgs.StoryPictureItem);
        MgrInput.Get(_lockMaskRect).onClick = static _ => MgrToast.ShowToast<ToastUIDoneTips01>(
            new BaseDataToast(990003, "Please finish previous stories first.", 3));
        _pictureItem.BindData(builder, content.PictureMeta);
    }

    public void RefreshUI(int previewMode)
    {
        bool isOpen = _content.IsUnlocked;
        _broder.Color = isOpen ? Color.White : Locked;
        _lockMaskRect.Active = !isOpen;
        _words.Alpha = isOpen ? 1 : 0.66f;
        // The way to the next picture lights up with it.
        _trail.Owner.Active = _Global.IsPad && _content.NextContentItem is not null;
        _trail.Alpha = _content.NextContentItem?.IsUnlocked == true ? 1 : 0.4f;
        _pictureItem.ShowPictureItem();
        if (isOpen) ChangeText(true);
        else SetImageLock(previewMode);
    }

    private void SetImageLock(int previewMode)
    {
        if (previewMode is not (AllAreTold or AllAreVeiled or NextIsTold)) return;
        bool isNext = _content == _content.ParentChapterItem.ParentBookItem.PendingUnlockedContentItem;
        bool isTold = previewMode == AllAreTold || (previewMode == NextIsTold && isNext);
        _lockBg.Active = isTold;
        _unPreviewPic.Owner.Active = !isTold;
        // Or its corners would tell.
        if (!isTold) _pictureItem.HiddenPictureItem();
        ChangeText(isTold);
    }

    private void ChangeText(bool isTold)
    {
        _title.Text = isTold ? _content.Title : QelLanguage.GetTextWithId(990004, "A mysterious journey");
        _des.Text = isTold ? _content.Intro : QelLanguage.GetTextWithId(990005, "Finish previous stories to see what happened here.");
    }
}

/// <summary>The banner of a chapter, with the names of the book and the chapter.</summary>
public sealed class StoryModeCategorySlideTop : Component
{
    [Setting] public CacheImage _banner = null!, _titleImage = null!;
    [Setting] public Label _book = null!, _chapter = null!;
    [Setting] public GradientUtil _cover = null!;
    [Setting] public SceneObject _sides = null!;

    public void InitTop(StoryChapterItemMeta chapter, Color theme)
    {
        StoryModeTemplate.Show(_banner, chapter.GetStoryBanner());
        // A title that is a picture can't be translated, so there is one only where the table wants it.
        StoryModeTemplate.Show(_titleImage, chapter.GetStoryTitleImage());
        _book.Text = _titleImage.Owner.Active ? "" : chapter.ParentBookItem.Title;
        (_chapter.Text, _chapter.Color) = (chapter.Title, StoryModeTemplate.AccentOf(chapter.ParentBookItem));
        (_cover.topColor, _cover.bottomColor) = ((Color32)theme.WithAlpha(0), (Color32)theme);
        _sides.FadesIntoPage(PageSides.Left | PageSides.Right, theme);
    }
}

/// <summary>The foot of a chapter: whether the story goes on, and the way there.</summary>
public sealed class StoryModeCategorySlideBottom : Component
{
    [Setting] public Label _endDes = null!, _way = null!;
    [Setting] public SceneObject _turn = null!, _turnBack = null!;
    private StoryChapterItemMeta _chapter = null!;

    public void InitBottom(StoryChapterItemMeta chapter, Color theme, Action<StoryChapterItemMeta> turnTo)
    {
        _chapter = chapter;
        var accent = StoryModeTemplate.AccentOf(chapter.ParentBookItem);
        _endDes.Color = _turn.Part<Image>().Color = accent;
        _way.Color = Color.White.WithAlpha(0.7f);
        _endDes.Text = QelLanguage.GetTextWithId(chapter.GetStoryStatus() == 0 ? 990011 : 990012, "the end");
        (_turn.Part<Label>("Text").Color, _turn.Part<Image>("Icon").Color) = (theme, theme);
        MgrInput.Get(_turn).onClick = _ => turnTo(chapter.NextChapterItem!);
        _turnBack.Active = chapter.Index > 0;
        if (chapter.Index == 0) return;
        MgrInput.Get(_turnBack).onClick = _ => turnTo(chapter.ParentBookItem.ChapterList[chapter.Index - 1]);
        // The words in the middle leave it room.
        foreach (var line in new[] { _endDes, _way }) line.Transform.SizeDelta -= new Vector2(2 * StoryModeTemplate.TurnBackWidth, 0);
    }

    public void RefreshUI()
    {
        bool goesOn = _chapter.NextChapterItem is { IsOpen: true };
        (_turn.Active, _endDes.Owner.Active) = (goesOn, !goesOn);
        bool waits = _chapter.NextChapterItem is { IsOpen: false };
        _way.Owner.Active = waits;
        // On one line with the way back.
        _endDes.Transform.SetAnchoredPositionY(waits ? 12 : -17);
    }
}
