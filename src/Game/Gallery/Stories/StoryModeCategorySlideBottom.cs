namespace QuietPieces.Game.Gallery;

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
        _endDes.Text = QelLanguage.GetTextWithId(chapter.GetStoryStatus() == 0 ? 990011 : 990012, "To be continued");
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
