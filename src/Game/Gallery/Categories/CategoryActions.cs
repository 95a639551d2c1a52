namespace QuietPieces.Game.Gallery;

/// <summary>Opens the pictures of a category.</summary>
public static class CategoryActions
{
    /// <summary>The small page: a name and pictures.</summary>
    public static void JumpToTodayCategory(CmsCategoryRawMeta row, Action? showFinished)
    {
        var model = new TodayCategorySlideModel(
            CategoryDetailModelBase.CreateCategorySlideID(row), SourceOf(row, PageSourceType.TodayCategory),
            CategorySortRule.GetCategorySortRules(), PicturesOf(row), row.GetName());
        MgrUI.instance.Push<TodayCategorySlide>(showFinished, model);
    }

    /// <summary>The large page, with its picture.</summary>
    public static void JumpToCategoryDetail(CmsCategoryRawMeta row, Action? showFinished)
    {
        string picture = row.IsSpecialCategory ? "" : row.GetPicUrl();
        var model = new CategoryDetailSlideModel(
            CategoryDetailModelBase.CreateCategorySlideID(row), SourceOf(row, PageSourceType.Category),
            CategoryDetailSlideTopModel.Create(row.GetName(), row.GetDes(), picture, row.GetPicLocalPath()),
            CategorySortRule.GetCategorySortRules(), PicturesOf(row));
        MgrUI.instance.Push<CategoryDetailSlide>(showFinished, model);
    }

    /// <summary>Opens nothing: for the page that shows all categories side by side.</summary>
    public static CategoryColumnListDetailSlideModel GetCategoryColumnDetailSlideModel(CmsCategoryRawMeta row) =>
        new(CategoryDetailModelBase.CreateCategorySlideID(row), SourceOf(row, PageSourceType.Category),
            CategorySortRule.GetCategorySortRules(), PicturesOf(row));

    private static ItemSource SourceOf(CmsCategoryRawMeta row, PageSourceType page) => new(page, new() { ["pic_category"] = row.Id });

    private static CategoryDetailModelBase.GetPictureByRules PicturesOf(CmsCategoryRawMeta row) =>
        rule => rule.SortPicMetas(CategoryPicsMgr.Instance.GetPicMetasByCompletedSwitch(row));
}
