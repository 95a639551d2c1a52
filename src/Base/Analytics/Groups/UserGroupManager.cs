namespace QuietPieces.Base.Analytics;

/// <summary>
/// Sorts the player into group A or B for life, some days after the install, by how many hints or adverts were used until then. Settings may have another value for each group.
/// </summary>
public sealed partial class UserGroupManager : Singleton<UserGroupManager>
{
    public const string zun_lt_tool_use_points_basis = "zun_lt_tool_use_points";
    public const string zun_lt_tool_ad_show_points_basis = "zun_lt_tool_ad_show_points";
    private const string TypeKey = "UserGroupManagerLocalKey === Type ===";
    private const string CountKey = "UserGroupManagerLocalKey === Count ===";
    private const string Ungrouped = "ungrouped";
    private static readonly string[] UserGroupBasisList = [zun_lt_tool_use_points_basis, zun_lt_tool_ad_show_points_basis];
    private readonly Dictionary<string, string> UserGroupBasisKeyDict = [];
    private readonly Dictionary<string, UserGroupManagerGroupType> _userGroupTypeDict = [];

    public UserGroupManager()
    {
        foreach (string key in FollowHints) UserGroupBasisKeyDict[key] = zun_lt_tool_use_points_basis;
        foreach (string key in FollowAdverts) UserGroupBasisKeyDict[key] = zun_lt_tool_ad_show_points_basis;
    }

    /// <summary>Decides what is due.</summary>
    public void Init()
    {
        if (QelFAppInfo.GetDaysAfterInstall() < QelXMaster.GameConfigIntValue("zun_user_grouping_date", 3)) return;
        foreach (string basis in UserGroupBasisList)
        {
            if (GroupTypeForBasis(basis) != UserGroupManagerGroupType.Default) continue;
            int threshold = QelXMaster.GameConfigIntValue(basis, basis == zun_lt_tool_use_points_basis ? 4 : 3);
            var type = QelPreferences.GetInt(CountKey + basis) > threshold ? UserGroupManagerGroupType.B : UserGroupManagerGroupType.A;
            QelPreferences.SetInt(TypeKey + basis, (int)type);
            _userGroupTypeDict[basis] = type;
        }
    }

    public void AddPointTo(string basis, int point) => QelPreferences.SetInt(CountKey + basis, QelPreferences.GetInt(CountKey + basis) + point);

    public UserGroupManagerGroupType GroupTypeForKey(string key)
    {
        if (UserGroupBasisKeyDict.TryGetValue(key, out string? basis)) return GroupTypeForBasis(basis);
        Log.Error("GroupBasicDictNotFound! Please Add! Misskey: " + key);
        UserGroupBasisKeyDict[key] = zun_lt_tool_ad_show_points_basis;
        return GroupTypeForBasis(zun_lt_tool_ad_show_points_basis);
    }

    public UserGroupManagerGroupType GroupTypeForBasis(string basis)
    {
        if (!_userGroupTypeDict.TryGetValue(basis, out var type)) _userGroupTypeDict[basis] = type = (UserGroupManagerGroupType)QelPreferences.GetInt(TypeKey + basis);
        return type;
    }

    public string GroupTypeForLog(UserGroupManagerGroupBasisType groupBasisType) => (int)GroupTypeForBasis(groupBasisType.ToString()) switch
    {
        // The last two have always been reported with capitals.
        9 => "group_I",
        10 => "group_J",
        >= 1 and <= 8 and var type => $"group_{(char)('a' + type - 1)}",
        _ => Ungrouped,
    };

    public string GetGroupString(string key, ConfigUserGroupRawMeta model) => GroupTypeForKey(key) switch
    {
        UserGroupManagerGroupType.A => model.GroupA,
        UserGroupManagerGroupType.B => model.GroupB,
        _ => model.GroupDefault,
    };
}
