namespace QuietPieces.Game.Props;

/// <summary>Counts what a player does. Nothing is counted yet.</summary>
public sealed class ConditionMgr : Singleton<ConditionMgr>
{
    public void Init() { }

    public void ConditionEvent(ConditionIdEnum conditionId, int amount) { }

    public int ProgressWithConditionId(ConditionIdEnum conditionId) => 0;

    public void SyncDB() { }
}
