namespace QuietPieces.Base.Analytics;

/// <summary>Adds up how long the player plays: ever, this week and today. Each channel has its own idea of how much makes an active player, and hears of one once.</summary>
public static class QelActiveUser
{
    private const string kLastLoginDays = "kLastLoginDays";
    private const int Week = 7;

    private static readonly Period Lifetime = new("active_user_lifetime", "lifetime_active_user");
    private static readonly Period ThisWeek = new("activate_user_week", "weekly_active_user");
    private static readonly Period Today = new("activate_user_day", "daily_active_user");

    /// <summary>In the order in which they are told. Channel 0 is the trial client.</summary>
    private static readonly Goal[] Goals =
    [
        new(Lifetime, "AB", 0, "data_ab_activate_user_lifetime", 1800),
        new(ThisWeek, "AB", 0, "data_ab_activate_user_week", 1800),
        new(Today, "AB", 0, "data_ab_activate_user_day", 900),
        new(Lifetime, "AF", QelAppLogUtil.PLATFORM_AF, "data_appflyer_activate_user_lifetime", 1800),
        new(Lifetime, "Firebase", QelAppLogUtil.PLATFORM_FIREBASE, "data_firebase_activate_user_lifetime", 1800),
        new(Lifetime, "Flurry", QelAppLogUtil.PLATFORM_FLURRY, "data_flurry_activate_user_lifetime", 1800),
        new(ThisWeek, "Flurry", QelAppLogUtil.PLATFORM_FLURRY, "data_flurry_activate_user_week", 1800),
        new(Today, "Flurry", QelAppLogUtil.PLATFORM_FLURRY, "data_flurry_activate_user_day", 900),
        new(Lifetime, "ES", QelAppLogUtil.PLATFORM_ES, "data_es_activate_user_lifetime", 1800),
        new(ThisWeek, "ES", QelAppLogUtil.PLATFORM_ES, "data_es_activate_user_week", 1800),
        new(Today, "ES", QelAppLogUtil.PLATFORM_ES, "data_es_activate_user_day", 900),
    ];

    static QelActiveUser() => Statics.OnReset(static () =>
    {
        foreach (var goal in Goals) goal.Seconds = goal.Usual;
    });

    /// <summary>When the tables are there.</summary>
    public static void initData()
    {
        foreach (var goal in Goals) goal.Seconds = QelXMaster.GameConfigIntValue(goal.Key, goal.Usual);
    }

    public static void updateData(int second)
    {
        foreach (var period in new[] { Lifetime, ThisWeek, Today }) period.Played += second;
    }

    public static int getLCumulativeime() => Lifetime.Played;

    public static int getWCumulativeime() => ThisWeek.Played;

    public static int getDCumulativeime() => Today.Played;

    /// <summary>Tells every channel what it hasn't heard yet.</summary>
    public static void ActiveUserLifetime()
    {
        foreach (var goal in Goals)
        {
            if (goal.IsReported || goal.Period.Played < goal.Seconds) continue;
            goal.IsReported = true;
            if (goal.Channel == 0) QelAppLogUtil.ABLogAppAction(goal.Period.Event, 1);
            else QelAppLogUtil.LogAppAction(goal.Period.Event, goal.Channel);
        }
    }

    /// <summary>Once a day. Weeks begin with the day of the install, or when the player comes back after one.</summary>
    public static void ClearData()
    {
        Clear(Today);
        int days = QelFAppInfo.GetDaysAfterInstall();
        if (days != 0 && (days % Week == 0 || days - QelPreferences.GetInt(kLastLoginDays) >= Week)) Clear(ThisWeek);
        QelPreferences.SetInt(kLastLoginDays, days);
    }

    private static void Clear(Period period)
    {
        period.Played = 0;
        foreach (var goal in Goals.Where(g => g.Period == period)) goal.IsReported = false;
    }

    private sealed class Period(string key, string name)
    {
        public string Key { get; } = key;

        public string Event { get; } = name;

        /// <summary>Seconds.</summary>
        public int Played
        {
            get => QelPreferences.GetInt(Key);
            set => QelPreferences.SetInt(Key, value);
        }
    }

    private sealed class Goal(Period period, string suffix, int channel, string key, int usual)
    {
        private readonly string _reported = $"{period.Key}_isReport_{suffix}";

        public Period Period { get; } = period;

        public int Channel { get; } = channel;

        public string Key { get; } = key;

        public int Usual { get; } = usual;

        public int Seconds { get; set; } = usual;

        public bool IsReported
        {
            get => QelPreferences.GetInt(_reported) == 1;
            set => QelPreferences.SetInt(_reported, value ? 1 : 0);
        }
    }
}
