namespace QuietPieces.Game.Gallery;

// When to invite a player who has never read a story.
public sealed partial class StoryModelControl
{
    public bool CheckIsCanShowGuide() =>
        ConfigSwitch && !IsHasPlayedStory
        && MyArtManager.instance.TotalCount >= QelXMaster.GameConfigIntValue("story_popup_guide_timing")
        && QelPreferences.GetInt(GuideAmountShowCount) < QelXMaster.GameConfigIntValue("story_popup_guide_limit")
        && QelPreferences.GetInt(GuideOneDayShowCount) < 1;

    public void AddGuideAmountCount() => Count(GuideAmountShowCount);

    public void AddGuideOneDayCount() => Count(GuideOneDayShowCount);

    private static void Count(string key) => QelPreferences.SetInt(key, QelPreferences.GetInt(key) + 1);

    private static void OnDayChange(int dayCount) => QelPreferences.SetInt(GuideOneDayShowCount, 0);
}
