namespace QuietPieces.Game.Gallery;

/// <summary>The settings of the daily prayer. As the game ships, it is off.</summary>
public static class DailyPrayerSwitch
{
    /// <summary>The row on the home that tells how much is missing.</summary>
    public static bool TipsSwitch() => QelXMaster.GameConfigBoolValue("bible_jigsaw_prayer_remind_switch");

    /// <summary>The tab with the calendar.</summary>
    public static bool PrayerHistorySwitch() => QelXMaster.GameConfigBoolValue("bible_jigsaw_prayer_switch");

    /// <summary>Pieces a day.</summary>
    public static int DailyCompleteGoal() => QelXMaster.GameConfigIntValue("bible_jigsaw_prayer_pieces", 500);
}
