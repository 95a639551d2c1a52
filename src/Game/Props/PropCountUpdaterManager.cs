namespace QuietPieces.Game.Props;

/// <summary>How many hints a player has. Until the counters are here, grants go nowhere.</summary>
public sealed class PropCountUpdaterManager : Singleton<PropCountUpdaterManager>
{
    public static FixedPropType FixedPropType => FixedPropType.Original;

    public void InitUpdaters() { }

    public int GetLocalPropCount(PropType type) => 0;

    public void IncreasePropCount(PropAnimType animType, PropType receiverType, PropSourceType sourceType, int count) { }
}
