using System.Globalization;

namespace QuietPieces.Game.Gallery;

/// <summary>
/// When each picture comes out. For most it is a date. Those with "+7" come a week after the player's first day, whenever that was, and are
/// the picture of their day: nobody meets them on the first evening.
/// </summary>
public sealed class PictureDays
{
    private const string DateForm = "yyyy/MM/dd";
    private const char OfLife = '+';
    private readonly List<(string Id, string Day)> _all = [];
    private readonly Dictionary<string, string> _days = [], _ofLife = [];

    public PictureDays(List<CmsPictureSendRawMeta> rows, DateTime firstDay)
    {
        foreach (var row in rows.Where(static row => !row.UpdateDate.StartsWith(OfLife))) _all.Add((row.ObjectId, row.UpdateDate));
        foreach (var row in rows.Where(static row => row.UpdateDate.StartsWith(OfLife)))
        {
            if (!int.TryParse(row.UpdateDate, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int days)) continue;
            string day = Text(firstDay.AddDays(days));
            int later = _all.FindIndex(pic => string.CompareOrdinal(pic.Day, day) > 0);
            _all.Insert(later < 0 ? _all.Count : later, (row.ObjectId, day));
            _ofLife[day] = row.ObjectId;
        }

        foreach (var (id, day) in _all) _days[id] = day;
    }

    /// <summary>As the table has them: the latest last.</summary>
    public IReadOnlyList<(string Id, string Day)> All => _all;

    public static string Text(DateTime day) => day.ToString(DateForm, CultureInfo.InvariantCulture);

    /// <summary>Null on a day that isn't one of the player's own.</summary>
    public string? GetOfLife(DateTime day) => _ofLife.GetValueOrDefault(Text(day));

    /// <summary>What has no day to come out, like a present, is out.</summary>
    public bool IsOut(string pictureId, DateTime day) => string.CompareOrdinal(_days.GetValueOrDefault(pictureId, ""), Text(day)) <= 0;

    public IEnumerable<string> NotOut(DateTime day) => _days.Keys.Where(id => !IsOut(id, day));
}
