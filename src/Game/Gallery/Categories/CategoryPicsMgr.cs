using System.Globalization;

namespace QuietPieces.Game.Gallery;

/// <summary>The categories, and the pictures in them.</summary>
public sealed class CategoryPicsMgr : DataBaseMgr<CategoryPicsMgr, List<CmsCategoryRawMeta>>
{
    public List<CmsCategoryRawMeta> GetGalleryCategoryRawMetas() =>
        [.. QelXMaster.GetRawMetas<CmsCategoryRawMeta>().Where(static row => row.IsCategory == 1 && row.Order != -1)
            .OrderBy(static row => row.Order)];

    public List<PictureMeta> GetPicMetas(CmsCategoryRawMeta row) =>
        [.. row.PicIdList.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(QelPictureMetaMgr.instance.GetPictureMeta)
            .OfType<PictureMeta>()];

    public List<PictureMeta> GetPicMetasByCompletedSwitch(CmsCategoryRawMeta row) =>
        GetPicMetas(row).FindAll(static p => p.IsPictureCanShowBySwitch() && p.CanShowToday());

    /// <summary>In the order of the table.</summary>
    public List<CmsCategoryRawMeta> GetCategoryRawMetas(string[] ids) =>
        [.. QelXMaster.GetRawMetas<CmsCategoryRawMeta>().Where(row => ids.Contains(row.Id.ToString(CultureInfo.InvariantCulture)))];
}
