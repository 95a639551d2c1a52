namespace QuietPieces.Game.Analytics;

/// <summary>Settings that differ between groups of players. Nobody is sorted into one yet.</summary>
public static class XMasterGroupConfig
{
    public static bool BoolValue(string key, bool defaultValue = false) => QelXMaster.GroupConfigBoolValue<ConfigUserGroupRawMeta>(key, Column, defaultValue);

    public static int IntValue(string key, int defaultValue = 0) => QelXMaster.GroupConfigIntValue<ConfigUserGroupRawMeta>(key, Column, defaultValue);

    public static int[]? IntArrayValue(string key, int[]? defaultValue = null) => QelXMaster.GroupConfigIntArrayValue<ConfigUserGroupRawMeta>(key, Column, defaultValue);

    public static float FloatValue(string key, float defaultValue = 0) => QelXMaster.GroupConfigFloatValue<ConfigUserGroupRawMeta>(key, Column, defaultValue);

    private static string Column(ConfigUserGroupRawMeta row) => row.GroupDefault;
}
