using System.Globalization;

namespace QuietPieces.Game.Gallery;

/// <summary>An order in which a category can be shown.</summary>
public sealed record CategorySortRule(string ID, string LocalizationId, string ReportString)
{
    public const string SortByTimeID = "1001";

    /// <summary>The one in which its page stands.</summary>
    public bool Selected { get; set; }

    public static CategorySortRule GetDefaultRule() => new("1000", "101053", "category_orderby_default");

    public static CategorySortRule GetOrderByTimeRule() => new(SortByTimeID, "101052", "category_orderby_time");

    public static List<CategorySortRule> GetCategorySortRules() =>
        QelXMaster.GameConfigBoolValue("category_sort_switch") ? [GetDefaultRule(), GetOrderByTimeRule()] : [GetDefaultRule()];

    /// <summary>Equals keep their order.</summary>
    public List<PictureMeta> SortPicMetas(List<PictureMeta> pictures)
    {
        foreach (var picture in pictures) picture.Order = ValueOf(picture);
        return [.. pictures.OrderByDescending(static p => p.Order)];
    }

    /// <summary>By time: the day on which it came out, written as a number.</summary>
    private int ValueOf(PictureMeta picture)
    {
        var sent = ID == SortByTimeID ? QelGalleryDailyPicsMgr.Instance.GetDailyPicModel(picture.GetID()) : null;
        if (sent is null) return PictureOrderMgr.instance.GetPictureOrder(picture.GetID());
        DateTime.TryParseExact(sent.UpdateDate, "yyyy/MM/dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date);
        return date.Year * 10000 + date.Month * 100 + date.Day;
    }
}
