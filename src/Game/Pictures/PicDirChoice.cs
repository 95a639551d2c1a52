using System.Globalization;

namespace QuietPieces.Game.Pictures;

/// <summary>Which column names the folder of a picture's files. Players with large puzzles behind them can get other renditions.</summary>
public static class PicDirChoice
{
    public static string Column()
    {
        string region = ConfigRegionRawMeta.StringValue("x_pic_dir", "Pic_Dir");
        try
        {
            if (!QelXMaster.GameConfigBoolValue("pic_dir_switch")) return region;
            string[] ranges = QelXMaster.GameConfigStringArrayValue("pic_dir_range");
            var finished = MyArtManager.instance.GetCompletePictureMetas();
            if (ranges.Length == 0 || finished.Count == 0) return region;
            return Choose(ranges, finished.Select(static entry => DataStorager.GetPaintPieceCount(entry.GetPictureMeta().GetID()))) ?? region;
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.HandledException, "CheckTargetPicDir Exception: " + e.Message, e, null, FatalLevel.Normal);
            return region;
        }
    }

    /// <summary>Ranges are written "column:low_high". The largest picture decides; who has one in the topmost range needs no further look.</summary>
    public static string? Choose(IEnumerable<string> ranges, IEnumerable<long> sizes)
    {
        var columns = new OrderedDictionary<string, (long Low, long High)>();
        (long Low, long High)? top = null;
        foreach (string text in ranges)
        {
            if (text.Split(':') is not [string column, string bounds] || bounds.Split('_') is not [string low, string high]) continue;
            (long Low, long High) range = (Number(low), Number(high));
            columns[column] = range;
            if (top is null || range.Low > top.Value.Low) top = range;
        }

        long size = 0;
        foreach (long count in sizes)
        {
            if (count <= size) continue;
            size = count;
            if (top is { } t && count >= t.Low && count <= t.High) break;
        }

        foreach (var (column, (low, high)) in columns)
        {
            if (size >= low && size <= high) return column;
        }

        return null;
    }

    private static long Number(string text) => long.TryParse(text, CultureInfo.InvariantCulture, out long value) ? value : 0;
}
