using System.Globalization;

namespace QuietPieces.Base.Core;

/// <summary>Dates as a player reads them.</summary>
public static class ShowTimeUtil
{
    private const int DateForm = 100009;
    private const int FirstDay = 100010;
    private const int FirstMonth = 100017;
    private static readonly string[] Days = ["Sunday", "Monday", "TuesDay", "Wednesday", "Thursday", "Friday", "Saturday"];

    /// <summary>"Wednesday,March 5".</summary>
    public static string GetDateString() => GetDateString(Clock.Now);

    public static string GetDateString(DateTime time) =>
        string.Format(CultureInfo.InvariantCulture, QelLanguage.GetTextWithId(DateForm, "{2},{0} {1}"), GetMonth(time), time.Day, GetDayOfWeek(time));

    public static string GetMonth(DateTime time) =>
        QelLanguage.GetTextWithId(FirstMonth + time.Month - 1, CultureInfo.InvariantCulture.DateTimeFormat.GetMonthName(time.Month));

    /// <summary>"December 24".</summary>
    public static string GetMonthAndDay(DateTime time) => time.ToString("M", QelLanguage.Culture);

    /// <summary>"DEC 24".</summary>
    public static string GetShortDate(DateTime time)
    {
        var culture = QelLanguage.Culture;
        return time.ToString(culture.DateTimeFormat.MonthDayPattern.Replace("MMMM", "MMM", StringComparison.Ordinal), culture).ToUpper(culture);
    }

    /// <summary>"December 2026", as a headline begins: most languages write the month itself small.</summary>
    public static string GetMonthAndYear(DateTime time)
    {
        string text = time.ToString("Y", QelLanguage.Culture);
        return char.ToUpper(text[0], QelLanguage.Culture) + text[1..];
    }

    public static string GetDayOfWeek(DateTime time) => QelLanguage.GetTextWithId(FirstDay + (int)time.DayOfWeek, Days[(int)time.DayOfWeek]);
}
