namespace QuietPieces.Game.Gallery;

/// <summary>Opens the pictures of a category.</summary>
public static class CategoryActions
{
    public static void JumpToTodayCategory(CmsCategoryRawMeta row, Action? showFinished)
    {
        var source = new ItemSource(PageSourceType.TodayCategory, new() { ["pic_category"] = row.Id });
        var model = new TodayCategorySlideModel(CategoryDetailModelBase.CreateCategorySlideID(row), source, CategorySortRule.GetCategorySortRules(),
            rule => rule.SortPicMetas(CategoryPicsMgr.Instance.GetPicMetasByCompletedSwitch(row)), row.GetName());
        MgrUI.instance.Push<TodayCategorySlide>(showFinished, model);
    }

    /// <summary>Until the gallery brings its large page, the small one serves.</summary>
    public static void JumpToCategoryDetail(CmsCategoryRawMeta row, Action? showFinished) => JumpToTodayCategory(row, showFinished);
}
