namespace QuietPieces.Story;

public sealed partial class DataManager
{
    private static readonly string[] PosterStates = ["processing", "completed", "locked", "replay"];

    /// <summary>A pop-up of the story was shown, or something in it was clicked.</summary>
    public void LogEvent(bool isShow, bool isList, bool isTab, int tabState, int levelInfo)
    {
        int current = _currentSceneData?.Id ?? -1;
        string kind = isTab ? "story_tab" : isList ? "story popup" : "poster popup";
        var fields = new Dictionary<string, object?> { ["story_popup_type"] = kind };
        if (isShow)
        {
            fields["story_replay_switch"] = GetIsHaveReplyGame() ? 1 : 0;
            fields["story_current_scene"] = current;
            ServerLog.Log(ServerLog.ES, "story_popup_show", fields);
            return;
        }

        if (isTab) fields["story_poster_status"] = PosterStates.ElementAtOrDefault(tabState) ?? "";
        fields["story_current_scene"] = levelInfo == -1 ? current : levelInfo;
        ServerLog.Log(ServerLog.ES, "story_popup_click", fields);
    }
}
