using System.Globalization;

namespace QuietPieces.Content;

/// <summary>
/// Which picture belongs to which day. A new picture comes out as that of its day; it comes back when it is half forgotten, and in its season.
/// Only ids, seasons, first themes and the day on which a picture came out count: so a new one changes nothing before it is there, and no
/// update takes a day from anybody.
/// </summary>
internal static class DailyPictures
{
    private const string DayForm = "yyyy/MM/dd";
    private const int Lists = 3, YearsAhead = 4, Never = -1;
    private static readonly DateTime First = new(2026, 11, 1);

    /// <summary>The rows of cms_jigsaw_daily_pic.</summary>
    public static IEnumerable<string> Calendar(List<Picture> pictures)
    {
        // What has no number as its id has stopped the build already.
        var dated = pictures.Where(static p => p.Categories.Length > 0 && !IsOfLife(p) && int.TryParse(p.Id, out _)).Select(static p => new Dated(p)).ToList();
        if (dated.Count == 0) return [];
        int days = (new DateTime(dated.Max(static p => p.Sent).Year + YearsAhead, 12, 31) - First).Days + 1;
        var lists = Enumerable.Range(0, Lists).Select(list => Choose(dated, days, list)).ToArray();
        string Row(int day) =>
            string.Join(',', [First.AddDays(day).ToString(DayForm, CultureInfo.InvariantCulture), .. lists.Select(l => l[day])]);
        return Enumerable.Range(0, Math.Max(0, days)).Where(day => lists[0][day].Length > 0).Select(Row);
    }

    /// <summary>The rows of cms_dailypic_lifetime: a collection for every week of a player's life, and for the four weeks before.</summary>
    public static IEnumerable<string> Weeks(string collections)
    {
        const int weeks = 260, before = 4, apart = 3;
        string[] lines = collections.TrimEnd('\n').Split('\n');
        int name = Array.IndexOf(lines[0].Split(','), "column_name");
        // Chapters of a storybook stand there, too, without a name.
        var ids = lines.Skip(Base.Tables.QelCSVUtil.DataStart).Select(static line => line.Split(',')).Where(cells => cells.ElementAtOrDefault(name)?.Length > 0)
            .Select(static cells => cells[0]).Order(StringComparer.Ordinal).ToList();
        if (ids.Count == 0) return [];
        string Of(int place) => ids[(place % ids.Count + ids.Count) % ids.Count];
        string Row(int week)
        {
            // There is no week 0.
            int place = week > 0 ? week - 1 : week;
            return string.Join(',', [$"{week}", $"{week}", .. Enumerable.Range(0, 4).Select(i => Of(place + i * apart))]);
        }

        return Enumerable.Range(1, weeks).Concat(Enumerable.Range(1, before).Select(static week => -week)).Select(Row);
    }

    /// <summary>"2026/12/24", or "+7" for the day a week after a player's first, whenever that is. Then it belongs to no day of the calendar.</summary>
    public static bool TryDay(string cell, out DateTime day)
    {
        day = default;
        return cell is ['+', .. var days] ? int.TryParse(days, NumberStyles.None, CultureInfo.InvariantCulture, out _)
            : DateTime.TryParseExact(cell, DayForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out day);
    }

    /// <summary>The game gives it its day.</summary>
    private static bool IsOfLife(Picture picture) => picture.Sent.StartsWith('+');

    /// <summary>Each list begins with other ids.</summary>
    private static string[] Choose(List<Dated> pictures, int days, int list)
    {
        var lastShown = pictures.ToDictionary(static p => p.Id, static _ => Never);
        var themes = new Queue<int>([0, 0]);
        string[] chosen = new string[Math.Max(0, days)];
        for (int i = 0; i < chosen.Length; i++)
        {
            var day = First.AddDays(i);
            var there = pictures.FindAll(p => p.Sent == day || (p.Sent < day && p.Days.Includes(day)));
            var itsOwn = there.FindAll(static p => p.Days.IsOneDay);
            var isNew = there.FindAll(p => p.Sent == day);
            var inTurn = (itsOwn.Count > 0 ? itsOwn : isNew.Count > 0 ? isNew : there).OrderBy(p => lastShown[p.Id]).ThenBy(p => (p.Id + Lists - list) % Lists)
                .ThenBy(static p => p.Id).ToList();
            var next = inTurn.Find(p => !themes.Contains(p.Theme)) ?? inTurn.FirstOrDefault();
            chosen[i] = next is null ? "" : $"{next.Id}";
            if (next is null) continue;
            lastShown[next.Id] = i;
            themes.Dequeue();
            themes.Enqueue(next.Theme);
        }

        return chosen;
    }

    private sealed class Dated(Picture picture)
    {
        public int Id { get; } = int.Parse(picture.Id, CultureInfo.InvariantCulture);

        public int Theme { get; } = picture.Categories[0];

        public DaysOfYear Days { get; } = picture.Days;

        /// <summary>What has no date to be read has stopped the build already.</summary>
        public DateTime Sent { get; } = TryDay(picture.Sent, out var sent) ? sent : default;
    }
}

/// <summary>When in the year a picture can be that of the day. One with a single day comes on that day, and on no other.</summary>
internal readonly record struct DaysOfYear(int From, int To)
{
    public static readonly DaysOfYear Whole = new(101, 1231);

    public bool IsOneDay => From == To;

    /// <summary>"12/24", "12/01-02/28", or nothing for the whole year.</summary>
    public static bool TryParse(string cell, out DaysOfYear days)
    {
        days = Whole;
        if (cell.Length == 0) return true;
        string[] ends = cell.Split('-');
        if (ends.Length > 2 || !TryDay(ends[0], out int from) || !TryDay(ends[^1], out int to)) return false;
        days = new(from, to);
        return true;
    }

    /// <summary>A season may go on after New Year's Eve.</summary>
    public bool Includes(DateTime date)
    {
        int day = Number(date);
        return From <= To ? day >= From && day <= To : day >= From || day <= To;
    }

    private static int Number(DateTime date) => date.Month * 100 + date.Day;

    private static bool TryDay(string text, out int day)
    {
        // A leap year: the 29th of February is a day, too.
        bool isDay = DateTime.TryParseExact("2028/" + text, "yyyy/MM/dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date);
        day = Number(date);
        return isDay;
    }
}
