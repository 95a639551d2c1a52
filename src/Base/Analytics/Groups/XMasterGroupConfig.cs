namespace QuietPieces.Base.Analytics;

/// <summary>Settings that differ between groups of players.</summary>
public static class XMasterGroupConfig
{
    private static readonly Func<ConfigUserGroupRawMeta, string> Column = static row => UserGroupManager.Instance.GetGroupString(row.Key, row);

    public static bool BoolValue(string key, bool defaultValue = false) => QelXMaster.GroupConfigBoolValue(key, Column, defaultValue);

    public static int IntValue(string key, int defaultValue = 0) => QelXMaster.GroupConfigIntValue(key, Column, defaultValue);

    public static int[]? IntArrayValue(string key, int[]? defaultValue = null) => QelXMaster.GroupConfigIntArrayValue(key, Column, defaultValue);

    public static float FloatValue(string key, float defaultValue = 0) => QelXMaster.GroupConfigFloatValue(key, Column, defaultValue);
}
