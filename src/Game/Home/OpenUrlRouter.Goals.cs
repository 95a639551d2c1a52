namespace QuietPieces.Game.Home;

public static partial class OpenUrlRouter
{
    /// <summary>Whether a click on this path would open something now. For what shows itself only while it leads on.</summary>
    public static bool LeadsSomewhere(string path)
    {
        string[] targets = path.ToLowerInvariant().Split('/');
        return targets.Length <= 2 && Array.TrueForAll(targets, IsThere);
    }

    private static bool IsThere(string target)
    {
        int colon = target.IndexOf(':');
        string argument = target[(colon + 1)..];
        return target[..(colon + 1)] switch
        {
            "" => target switch
            {
                "today" or "myart" => true,
                "gallery" => Tabs.Get(CanvasMain.TabType.Gallery).IsOn!(),
                "daily_page" => DailyPuzzleModelControl.Instance.Switch,
                "dailynew" => QelGalleryDailyPicsMgr.Instance.GetDailyPicList().Count > 0,
                _ => false,
            },
            "tag:" => int.TryParse(argument.Split('|')[^1], out int name)
                && RecommendTagMgr.Instance.GetMeta()?.TagList.Exists(tag => tag.NameId == name) == true,
            "category:" => int.TryParse(argument, out int id)
                && CategoryPicsMgr.Instance.GetGalleryCategoryRawMetas().Exists(row => row.Id == id),
            "gallerytopic:" => IsHaveTopic(argument.Split('|')[^1]),
            "story:" => StoryModelControl.Instance.CheckIsStoryModelChapter(argument),
            "todaysurveypage:" => UserSurveyMgr.Instance.IsOn,
            _ => false,
        };
    }
}
