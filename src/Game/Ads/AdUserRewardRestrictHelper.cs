namespace QuietPieces.Game.Ads;

/// <summary>Holds back rewarded adverts from those who never watch them. Off while there are none.</summary>
public static class AdUserRewardRestrictHelper
{
    public static bool Switch => false;

    public static int RestrictLevel => 0;

    public static bool IsUserRestrict => false;

    public static void Init() { }

    public static void RemoveRestrict(string removeType) { }
}
