namespace QuietPieces.Game.Home;

/// <summary>What a click on a theme opens.</summary>
public static class TodayTagAction
{
    /// <summary>A page with its name and pictures.</summary>
    public static void JumpToTag(RecommendTagItemMeta tag, ItemSource source, Action? finish)
    {
        var model = new TodayCategorySlideModel(CategoryDetailModelBase.CreateCategorySlideID(tag), source, CategorySortRule.GetCategorySortRules(), rule =>
        {
            var pictures = tag.GetPicMetaList().FindAll(static p => p.IsPictureCanShowBySwitch());
            return rule.ID == CategorySortRule.SortByTimeID ? rule.SortPicMetas(pictures) : pictures;
        }, tag.GetTagName());
        QelAppLogUtil.LogAppAction("today_category_click", QelAppLogUtil.PLATFORM_ES, "category_name", $"{tag.TagId}");
        MgrUI.instance.Push<TodayCategorySlide>(finish, model);
    }

    public static void SeeAllButtonJumpToSeeAll()
    {
        int style = QelXMaster.GameConfigIntValue("see_all_jumpto_category_childpage_style", 1);
        if (style is 1 or 2) LaterPages.Open(style == 1 ? "CategoryColumnListSlide" : "CategoryListSlide", null);
        QelAppLogUtil.LogAppAction("today_see_all_click", QelAppLogUtil.PLATFORM_ES);
    }
}
