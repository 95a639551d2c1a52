namespace QuietPieces.Base.Tables;

/// <summary>A thing that rewards can bring.</summary>
public sealed class ConfigItem
{
    public const int TypeNone = -4;
    public const int TypeCurrency = 1;
    public const int TypeStarPower = 2;
    public const int TypeProp = 3;

    public static readonly ConfigItem Empty = new() { ItemName = "Empty", ItemType = TypeNone };

    public required string ItemName { get; init; }

    public int ItemType { get; init; }

    public int ItemInitNum { get; init; }

    public static ConfigItem From(ConfigItemRawMeta row) => new() { ItemName = row.ItemName, ItemType = row.ItemType, ItemInitNum = row.ItemInitNum };

    public bool IsMoney() => ItemType == TypeCurrency;
}

/// <summary>All of them, in the order of their table.</summary>
public sealed class ConfigItemList : Singleton<ConfigItemList>
{
    private List<ConfigItem>? _items;

    public List<ConfigItem> Get()
    {
        // A question before the tables are ready must not freeze an empty list in place.
        if (!QelXMaster.IsInitializeFinished) return [];
        return _items ??= [.. QelXMaster.GetRawMetas<ConfigItemRawMeta>().Select(ConfigItem.From)];
    }
}
