namespace QuietPieces.Game.Gallery;

/// <summary>A story told in puzzles. How far it is open is looked up anew each time, so nothing can get out of step.</summary>
public sealed class StoryBookItemMeta
{
    private readonly CmsStoryRawMeta _rawMeta;
    private readonly List<StoryContentItemMeta> _contents;

    public StoryBookItemMeta(int index, CmsStoryRawMeta row)
    {
        (Index, _rawMeta) = (index, row);
        (Title, Des) = (TextOf(row.StoryTitle), TextOf(row.StoryDes));
        foreach (string id in row.TopicIdList.Split('|'))
        {
            if (QelXMaster.GetRawMeta<CmsTopicRawMeta>(id) is not { } topic) continue;
            var chapter = new StoryChapterItemMeta(this, ChapterList.Count, topic);
            // Who counts places counts only what there is to read.
            if (chapter.ContentList.Count > 0) ChapterList.Add(chapter);
        }

        _contents = [.. ChapterList.SelectMany(static chapter => chapter.ContentList)];
    }

    public string ID => _rawMeta.StoryId;

    public int Index { get; }

    public string Title { get; }

    public string Des { get; }

    public List<StoryChapterItemMeta> ChapterList { get; } = [];

    /// <summary>In the order in which they are read.</summary>
    public IReadOnlyList<StoryContentItemMeta> Contents => _contents;

    public int AllContentCount => _contents.Count;

    /// <summary>The newest page that the player has reached.</summary>
    public StoryContentItemMeta LatestUnlockContentItem => _contents.FindLast(static content => content.IsUnlocked) ?? _contents[0];

    /// <summary>The one that opens next; null once everything is open.</summary>
    public StoryContentItemMeta? PendingUnlockedContentItem => _contents.Find(static content => !content.IsUnlocked);

    public string GetCoverImage() => _rawMeta.CoverImage;

    public string GetCoverButtonColor() => _rawMeta.CoverBtnColor;

    public string GetCoverBgColor() => _rawMeta.CoverBgColor;

    public int GetFinishedContentCount() => _contents.Count(static content => content.IsFinished());

    /// <summary>Counted from 1.</summary>
    public int GetContentSerialNumber(StoryContentItemMeta content) => _contents.IndexOf(content) + 1;

    /// <summary>
    /// The first page is always open, and one that is done holds no player up: the game may have ended before the next one opened.
    /// </summary>
    public void OpenWhatIsDue()
    {
        _contents[0].UnlockPicture();
        while (LatestUnlockContentItem.IsFinished() && PendingUnlockedContentItem is { } next) next.UnlockPicture();
    }

    /// <summary>Opens the next page when the one right before it is done. Who reads an old one again opens nothing.</summary>
    public void OnFinished(StoryContentItemMeta content)
    {
        if (PendingUnlockedContentItem is { } next && _contents.IndexOf(next) == _contents.IndexOf(content) + 1) next.UnlockPicture();
        OpenWhatIsDue();
    }

    /// <summary>The tables hold numbers of texts.</summary>
    internal static string TextOf(string id) => int.TryParse(id, out int number) ? QelLanguage.GetTextWithId(number, id) : "";
}

/// <summary>A few pictures of a story, with a page of their own.</summary>
public sealed class StoryChapterItemMeta
{
    private readonly CmsTopicRawMeta _topicRawMeta;

    public StoryChapterItemMeta(StoryBookItemMeta book, int index, CmsTopicRawMeta row)
    {
        (ParentBookItem, Index, _topicRawMeta) = (book, index, row);
        Title = StoryBookItemMeta.TextOf(row.Title);
        foreach (string id in row.Content.Split('|'))
        {
            if (QelXMaster.GetRawMeta<CmsStoryContentRawMeta>(id) is not { } texts) continue;
            if (QelPictureMetaMgr.instance.GetPictureMeta(id) is not { } picture) continue;
            ContentList.Add(new StoryContentItemMeta(this, ContentList.Count, texts, picture));
        }
    }

    public StoryBookItemMeta ParentBookItem { get; }

    public int Index { get; }

    public string TopicId => _topicRawMeta.Id;

    public string Title { get; }

    public List<StoryContentItemMeta> ContentList { get; } = [];

    /// <summary>The player has come this far.</summary>
    public bool IsOpen => ContentList[0].IsUnlocked;

    public StoryChapterItemMeta? NextChapterItem => ParentBookItem.ChapterList.ElementAtOrDefault(Index + 1);

    public string GetStoryBanner() => _topicRawMeta.StoryBanner;

    public string GetStoryBackgroundColor() => _topicRawMeta.StoryBackgroundColor;

    public string GetStoryBackgroundImage() => _topicRawMeta.StoryBackgroundImage;

    /// <summary>0 when the story has ended.</summary>
    public int GetStoryStatus() => _topicRawMeta.StoryStatus;

    /// <summary>Stands in for a picture that is still a secret.</summary>
    public string GetStoryThumbDefault() => _topicRawMeta.StoryThumbDefault;

    public string GetStoryTitleImage() => _topicRawMeta.StoryTitleImage;
}

/// <summary>A picture of a story, and what is told with it.</summary>
public sealed class StoryContentItemMeta(StoryChapterItemMeta chapter, int index, CmsStoryContentRawMeta row, PictureMeta picture)
{
    public StoryChapterItemMeta ParentChapterItem => chapter;

    /// <summary>In its chapter.</summary>
    public int Index => index;

    public string PicId => row.PicId;

    public string Title { get; } = StoryBookItemMeta.TextOf(row.TitleId);

    public string Intro { get; } = StoryBookItemMeta.TextOf(row.IntroId);

    public string Text { get; } = StoryBookItemMeta.TextOf(row.TextId);

    public PictureMeta PictureMeta => picture;

    /// <summary>In the same chapter.</summary>
    public StoryContentItemMeta? NextContentItem => chapter.ContentList.ElementAtOrDefault(index + 1);

    /// <summary>One that can be played, and wasn't finished before.</summary>
    public bool HasNextPicture => NextContentItem is { IsUnlocked: true } next && !next.IsFinished();

    public bool IsUnlocked => picture.IsPaintFlagActive(PaintFlag.IsUnlockedInStoryModel);

    public bool IsFinished() => picture.IsPictureFinished;

    public int GetSerialNumberFromParentBook() => chapter.ParentBookItem.GetContentSerialNumber(this);

    public void UnlockPicture()
    {
        if (IsUnlocked) return;
        picture.SetPaintFlag(PaintFlag.IsUnlockedInStoryModel, true);
        StoryModelControl.Instance.UpdateStoryDate(this);
    }
}
