namespace QuietPieces.Game.Home;

/// <summary>What a click on a theme opens.</summary>
public static class TodayTagAction
{
    private const int ColumnList = 1, IconList = 2;

    /// <summary>The theme's own page, or its place among all themes. Presents have none there.</summary>
    public static void JumpToTag(RecommendTagItemMeta tag, ItemSource source, Action? finish)
    {
        QelAppLogUtil.LogAppAction("today_category_click", QelAppLogUtil.PLATFORM_ES, "category_name", $"{tag.TagId}");
        if (QelXMaster.GameConfigIntValue("icon_jumpto_category_childpage_style", 1) == ColumnList && CategoryPicsMgr.Instance.GetGalleryCategoryRawMetas().Exists(row => row.Id == tag.TagId))
        {
            MgrUI.instance.Push<CategoryColumnListSlide>(finish, tag.TagId);
            return;
        }

        var top = CategoryDetailSlideTopModel.Create(tag.GetTagName(), tag.GetDescription(), tag.GetCmsTopPicUrl(), tag.GetPicLocalPath());
        MgrUI.instance.Push<CategoryDetailSlide>(finish, new CategoryDetailSlideModel(
            CategoryDetailModelBase.CreateCategorySlideID(tag), source, top, CategorySortRule.GetCategorySortRules(), rule =>
            {
                var pictures = tag.GetPicMetaList();
                return rule.ID == CategorySortRule.SortByTimeID ? rule.SortPicMetas(pictures) : pictures;
            }));
    }

    public static void SeeAllButtonJumpToSeeAll()
    {
        switch (QelXMaster.GameConfigIntValue("see_all_jumpto_category_childpage_style", 1))
        {
            case ColumnList: MgrUI.instance.Push<CategoryColumnListSlide>(); break;
            case IconList: MgrUI.instance.Push<CategoryListSlide>(); break;
        }

        QelAppLogUtil.LogAppAction("today_see_all_click", QelAppLogUtil.PLATFORM_ES);
    }
}
