namespace QuietPieces.Base.Analytics;

/// <summary>Settings that follow how somebody plays. Nobody is sorted yet, so the caller's value holds.</summary>
public sealed class DynamicUserGroupMgr : Singleton<DynamicUserGroupMgr>
{
    public void Init() { }

    public void OnPictureDurationGroup(float seconds) { }

    public int GetConfigInt(string configName, int defaultValue) => defaultValue;
}
