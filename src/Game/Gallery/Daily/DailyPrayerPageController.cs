namespace QuietPieces.Game.Gallery;

public enum CalendarItemStatus
{
    /// <summary>Outside the month.</summary>
    None = 0,
    Today = 1,
    UnPrayed = 2,
    Prayed = 3,
    Future = 4,
}

/// <summary>A month as the calendar shows it: six weeks of seven days, Sunday first.</summary>
internal sealed record PrayerMonth(int Year, int Month, IReadOnlyList<CalendarItemStatus> Days, bool HasSixRows);

/// <summary>Turns the pages of the prayer calendar, between the first month that it knows and this one.</summary>
internal sealed class DailyPrayerPageController
{
    public const int Cells = 42;
    private DateTime _shown = Clock.Now.Date;

    public PrayerMonth GetDateInfoOfMonth(int year, int month)
    {
        _shown = new DateTime(year, month, 1);
        int offset = (int)_shown.DayOfWeek, days = DateTime.DaysInMonth(year, month);
        var prayed = DailyPrayerMgr.Instance.PrayedDayOfMonth(year, month);
        CalendarItemStatus Of(int day)
        {
            if (day < 1 || day > days) return CalendarItemStatus.None;
            if (Clock.Now.Date == new DateTime(year, month, day)) return CalendarItemStatus.Today;
            if (prayed.Contains(day)) return CalendarItemStatus.Prayed;
            return DailyPrayerMgr.IsFuture(year, month, day) ? CalendarItemStatus.Future : CalendarItemStatus.UnPrayed;
        }

        return new(year, month, [.. Enumerable.Range(1 - offset, Cells).Select(Of)], days + offset > 35);
    }

    public PrayerMonth Current() => GetDateInfoOfMonth(Clock.Now.Year, Clock.Now.Month);

    public PrayerMonth Shown() => GetDateInfoOfMonth(_shown.Year, _shown.Month);

    public bool CanGoBack => !DailyPrayerMgr.Instance.IsReachEarliestMonthLimit(_shown.Year, _shown.Month);

    public bool CanGoOn => !DailyPrayerMgr.Instance.IsReachLatestMonthLimit(_shown.Year, _shown.Month);

    public PrayerMonth OnBackToLastMonth() => Go(CanGoBack ? -1 : 0);

    public PrayerMonth OnJumpToNextMonth() => Go(CanGoOn ? 1 : 0);

    private PrayerMonth Go(int months)
    {
        var to = _shown.AddMonths(months);
        return GetDateInfoOfMonth(to.Year, to.Month);
    }
}
