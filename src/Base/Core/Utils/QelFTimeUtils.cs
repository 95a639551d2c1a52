using System.Globalization;

namespace QuietPieces.Base.Core;

public enum TimeUnit
{
    Second,
    Minute,
    Hour,
    Day,
}

/// <summary>
/// Two scales that must not be mixed: local timestamps are the milliseconds of the wall clock, without a time zone; UTC ones are true Unix time.
/// </summary>
public static class QelFTimeUtils
{
    public const long OneDay = 86_400_000;
    public const long OneHour = 3_600_000;
    public const long OneMinute = 60_000;
    private static readonly DateTime dtStart = new(1970, 1, 1);

    public static DateTime GetCurrentDateTime() => Clock.Now;

    public static long ConvertDataTimeToLong(DateTime dt) => (long)Math.Round((dt - dtStart).TotalMilliseconds, MidpointRounding.ToEven);

    /// <summary>Local.</summary>
    public static long GetCurrentTimestamp() => ConvertDataTimeToLong(Clock.Now);

    public static long GetUtcNowTimeStamp() => ConvertDataTimeToLong(Clock.UtcNow);

    public static DateTime ConvertLongToDateTime(long d) => DateTime.SpecifyKind(dtStart.AddMilliseconds(d), DateTimeKind.Utc);

    public static DateTime ConvertUtcLongToDateTime(long d) => ConvertLongToDateTime(d).ToLocalTime();

    /// <summary>Whole units, cut towards zero.</summary>
    public static int TimeInterval(long min, long max, TimeUnit unit) => (int)((max - min) / GetUnit(unit));

    public static int TimeInterval(DateTime min, DateTime max, TimeUnit unit) => TimeInterval(ConvertDataTimeToLong(min), ConvertDataTimeToLong(max), unit);

    /// <summary>From a local time until now.</summary>
    public static int TimeInterval(long min, TimeUnit unit) => TimeInterval(min, GetCurrentTimestamp(), unit);

    public static long GetUnit(TimeUnit unit) => unit switch
    {
        TimeUnit.Second => 1000,
        TimeUnit.Minute => OneMinute,
        TimeUnit.Hour => OneHour,
        TimeUnit.Day => OneDay,
        _ => 1,
    };

    /// <summary>"01:15", from an hour on "01:00:00".</summary>
    public static string SecToTime(int durationSeconds)
    {
        if (durationSeconds < 1) return "00:00";
        int hours = durationSeconds / 3600, minutes = durationSeconds / 60 % 60, seconds = durationSeconds % 60;
        return hours > 0 ? $"{hours:00}:{minutes:00}:{seconds:00}" : $"{minutes:00}:{seconds:00}";
    }

    /// <summary>Week 1 holds the first of January; weeks begin on Sunday.</summary>
    public static int GetWeekOfYear(DateTime date) => CultureInfo.InvariantCulture.Calendar.GetWeekOfYear(date, CalendarWeekRule.FirstDay, DayOfWeek.Sunday);
}
