namespace QuietPieces.Game.Props;

/// <summary>A thing that a quest brings, and how many of it. The number is drawn once.</summary>
public sealed class Goods(ConfigItem item, CountCalculator calculator) : IEquatable<Goods>
{
    public static readonly Goods Empty = new(ConfigItem.Empty, CountCalculator.Zero);

    public int ItemType => item.ItemType;

    public int Count { get; } = calculator.GetCount();

    public void Send()
    {
        switch (ItemType)
        {
            case ConfigItem.TypeProp:
                PropCountUpdaterManager.Instance.IncreasePropCount(PropAnimType.NoAnim, PropType.Fixed, PropSourceType.Default, Count);
                break;
            case ConfigItem.TypeStarPower:
                ActionRequest.NewRequest(UserActionType.internal_get_exp, Count).Send();
                break;
            case ConfigItem.TypeCurrency:
                ActionRequest.NewRequest(UserActionType.internal_get_coin, Count).Send();
                break;
        }
    }

    public bool Equals(Goods? other) => other is not null && ItemType == other.ItemType && Count == other.Count;

    public override bool Equals(object? obj) => Equals(obj as Goods);

    public override int GetHashCode() => Count ^ (ItemType.GetHashCode() * 397);
}
