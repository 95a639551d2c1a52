using static QuietPieces.Game.Gallery.RowItemMeta;

namespace QuietPieces.Game.Gallery;

/// <summary>Which rows the gallery has, and in which order.</summary>
public sealed class GalleryItemMgr
{
    private static GalleryItemMgr? _instance;
    private readonly List<DataChanged> _dataChangedList = [];

    static GalleryItemMgr() => Statics.OnReset(static () => _instance = null);

    private GalleryItemMgr()
    {
        QelGalleryDailyPicsMgr.Instance.AddDataChangeHandler(_ => NotifyAllListener());
        QelEvent.Subscribe(SlideSettings.ShowPicturedSwitchChanged, NotifyAllListener);
    }

    public delegate void DataChanged();

    public static GalleryItemMgr Instances() => _instance ??= new();

    public List<RowItemMeta> GetItemMetas()
    {
        bool categories = QelXMaster.GameConfigBoolValue("gallery_category_switch", true);
        var first = categories ? new ThemesRowMeta(CategoryPicsMgr.Instance.GetGalleryCategoryRawMetas()) : new RowItemMeta(GalleryItemUiType.CategoryBlank);
        List<RowItemMeta> rows = [new(GalleryItemUiType.ExploreTitle), first];
        if (StoryModelControl.Instance.StoryRowMeta is { } books) rows.Add(books);
        if (QelXMaster.GameConfigBoolValue("gallery_column_switch")) rows.AddRange(Collections());
        if (!QelXMaster.GameConfigBoolValue("gallery_all_art_switch", true)) return rows;
        rows.Add(new RowItemMeta(GalleryItemUiType.AllTitle));
        var pictures = QelGalleryDailyPicsMgr.Instance.GetDailyPicList()
            .ConvertAll(static sent => QelPictureMetaMgr.instance.GetPictureMeta(sent.ObjectId));
        return [.. rows, .. InRows(pictures)];
    }

    /// <summary>The same rows in a window with other columns.</summary>
    public static List<RowItemMeta> Regroup(List<RowItemMeta> rows) =>
    [
        .. rows.Where(static row => row is not RowPictureItemMode).Select(static row => row is ThemesRowMeta all ? new ThemesRowMeta(all.Themes) : row),
        .. InRows([.. rows.OfType<RowPictureItemMode>().SelectMany(static row => row.Builders)]),
    ];

    public void AddDataChangedListener(DataChanged listener)
    {
        if (!_dataChangedList.Contains(listener)) _dataChangedList.Add(listener);
    }

    public void RemoveDataChangedListener(DataChanged listener) => _dataChangedList.Remove(listener);

    /// <summary>Listeners may come and go meanwhile.</summary>
    public void NotifyAllListener()
    {
        foreach (var listener in _dataChangedList.ToArray()) listener();
    }

    private static IEnumerable<RowItemMeta> InRows(List<PictureMeta?> pictures)
    {
        // Without the empty places of a row that was last in another window.
        int columns = Columns.Count, count = pictures.FindLastIndex(static p => p is not null) + 1;
        for (int i = 0; i * columns < count; i++) yield return new RowPictureItemMode(QelListUtils.GetMetasInRow(i, pictures, columns));
    }

    /// <summary>Of the kinds that have a view.</summary>
    private static IEnumerable<RowItemMeta> Collections()
    {
        string[] wanted = QelXMaster.GameConfigStringArrayValue("cms_column_gallery_csv", ["1001"]);
        return QelXMaster.GetRawMetas<CmsColumnGalleryRawMeta>()
            .Where(row => wanted.Contains(row.Id) && row.UiType == (int)GalleryItemUiType.Topic).OrderBy(static row => row.Weight)
            .Select(static row => new RowStyleItemMode(row));
    }
}
