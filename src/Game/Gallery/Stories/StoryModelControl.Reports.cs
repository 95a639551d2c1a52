namespace QuietPieces.Game.Gallery;

/// <summary>By which door a story was entered, for reports.</summary>
public sealed record StoryHitPointSourceType(string SourceName)
{
    public static readonly StoryHitPointSourceType Discover = new("discover");
    public static readonly StoryHitPointSourceType GuidePop = new("popup_story_guide");
    public static readonly StoryHitPointSourceType Banner = new("banner");
    public static readonly StoryHitPointSourceType Today = new("today");
    public static readonly StoryHitPointSourceType MyArt = new("myart");
}

// What is reported.
public sealed partial class StoryModelControl
{
    public void HitPointESStoryClick(StoryHitPointSourceType source) => Report("story_click",
        new() { ["story_id"] = CurrentBookItem.ID, ["click_source"] = source.SourceName });

    public void HitPointAP() => QelAppLogUtil.ABLogFeatureAction("feature-88jcvwkvl", "picture_click_story", 1);

    public void HitPontNextPicShow() => Report("story_next_pic_show", []);

    /// <summary>Once the next one is chosen. Its place counts from 0 here, and from 1 in what players do with it.</summary>
    public void HitPontNextPicClick() => Report("story_next_pic_click", new()
    {
        ["story_id"] = CurrentBookItem.ID, ["pic_id"] = CurrentContentItem.PicId, ["story_sequence"] = CurrentContentItem.Index,
    });

    private static void Report(string name, Dictionary<string, object?> fields) =>
        QelAppLogUtil.LogAppAction(name, QelAppLogUtil.PLATFORM_ES, fields);

    private void PaintLogExtend(PaintChance chance, Dictionary<string, object?> fields, PaintInfoBase? paintInfo)
    {
        if (chance is PaintChance.Start or PaintChance.Finish || paintInfo is null) return;
        if (GetContent(paintInfo.PictureMeta.GetID()) is not { } content) return;
        (fields["story_id"], fields["story_sequence"]) = (content.ParentChapterItem.ParentBookItem.ID, content.Index + 1);
    }
}
