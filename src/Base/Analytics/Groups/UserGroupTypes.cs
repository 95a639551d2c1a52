namespace QuietPieces.Base.Analytics;

/// <summary>What a player does decides the group.</summary>
public enum UserGroupManagerGroupBasisType
{
    zun_lt_tool_use_points,
    zun_lt_tool_ad_show_points,
}

/// <summary>0 is no group yet. Only A and B are given.</summary>
public enum UserGroupManagerGroupType
{
    Null = 0,
    Default = 0,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
}

/// <summary>What a player does more or less often.</summary>
public enum UserGroupType
{
    WatchReward,
    CompletePics,
}
