namespace QuietPieces.Game.Play;

/// <summary>The switches of the daily prayer. Off.</summary>
public static class DailyPrayerSwitch
{
    public static bool TipsSwitch() => false;

    public static bool PrayerHistorySwitch() => false;
}

/// <summary>Counts the pieces of a day towards a prayer. Off.</summary>
public sealed class DailyPrayerMgr : Singleton<DailyPrayerMgr>
{
    public void Init() { }

    public bool ShouldShowTips() => false;
}
