namespace QuietPieces.Game.Pictures;

/// <summary>
/// The table of the days, by day, in whatever order it came. After its last row it begins anew, four years back: Christmas Eve stays where
/// it is, and a leap day finds another one. A clock that stands before its first row finds a picture in the same way.
/// </summary>
internal sealed class DailyRows
{
    private const int YearsBack = 4;
    private readonly Dictionary<DateTime, CmsJigsawDailyPicRawMeta> _rows;
    private readonly DateTime _last = DateTime.MinValue;

    public DailyRows(List<CmsJigsawDailyPicRawMeta> rows)
    {
        _rows = new(rows.Count);
        int bad = 0;
        foreach (var row in rows)
        {
            if (!DailyPuzzleModelControl.ConvertToDateTime(row.Data, out var day) || !_rows.TryAdd(day, row))
            {
                bad++;
                continue;
            }

            if (day < First) First = day;
            if (day > _last) _last = day;
        }

        if (bad > 0) QelLog.LogError($"cms_jigsaw_daily_pic: {bad} rows name no day, or one that stands there already");
    }

    /// <summary>Far ahead while there are no rows.</summary>
    public DateTime First { get; } = DateTime.MaxValue;

    public bool IsEmpty => _rows.Count == 0;

    public IEnumerable<CmsJigsawDailyPicRawMeta> All => _rows.Values;

    public CmsJigsawDailyPicRawMeta? Get(DateTime day)
    {
        while (day < First && !IsEmpty) day = day.AddYears(YearsBack);
        while (day > _last && day >= First) day = day.AddYears(-YearsBack);
        return _rows.GetValueOrDefault(day);
    }
}
