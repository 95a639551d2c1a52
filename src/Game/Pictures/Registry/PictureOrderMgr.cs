namespace QuietPieces.Game.Pictures;

/// <summary>Where a picture stands in its lists; countries choose their order.</summary>
public sealed class PictureOrderMgr
{
    private static PictureOrderMgr? _instance;
    private Dictionary<string, int> _orders = [];

    static PictureOrderMgr() => Statics.OnReset(static () => _instance = null);

    public static PictureOrderMgr instance => _instance ??= new();

    public void Init() => ResetData();

    public void ResetData()
    {
        string column = ConfigRegionRawMeta.StringValue("category_pic_order", "order0");
        var rows = QelXMaster.GetRawMetas<CmsPictureOrderRawMeta>();
        _orders = new(rows.Count);
        foreach (var row in rows) _orders[row.Id] = row.GetOrder(column);
    }

    /// <summary>0 for a picture without a row.</summary>
    public int GetPictureOrder(string id) => _orders.GetValueOrDefault(id);
}
