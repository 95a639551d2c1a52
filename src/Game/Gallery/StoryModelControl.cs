namespace QuietPieces.Game.Gallery;

/// <summary>A picture of a story, in its chapter.</summary>
public sealed class StoryContentItemMeta;

/// <summary>Stories told in puzzles. Off.</summary>
public sealed class StoryModelControl : Singleton<StoryModelControl>
{
    public bool ConfigSwitch => false;

    public bool EnableShowStoryNoWaterMarkFinishPage => false;

    public void Init() { }

    public bool CheckIsStoryModelPicture(string picId) => false;

    public bool CheckIsStoryModelChapter(string topicId) => false;

    public bool CheckIsCanShowRedPoint() => false;

    public bool CheckIsEnterLoading() => false;

    public bool CheckIsShowTodayPic() => false;

    public bool TryMoveToContent(string picId) => false;

    public bool TryMoveToChapter(string topicId) => false;

    public IReadOnlyList<StoryContentItemMeta>? GetAllLatestUnlockItemList() => null;

    public void OnStoryDateChanged() { }

    public void SetHasPlayedStory() { }
}
