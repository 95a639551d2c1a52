using System.Globalization;

namespace QuietPieces.Base.Core;

/// <summary>Numbers and dates as files write them, whatever the player's language.</summary>
public static class QelValueUtils
{
    public static bool IntTryParse(string? value, out int num) => int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out num);

    /// <summary>Without group separators.</summary>
    public static bool FloatTryParse(string? value, out float num) => float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out num);

    public static bool DoubleTryParse(string? value, out double num) => double.TryParse(value, NumberStyles.Any, CultureInfo.InvariantCulture, out num);

    /// <summary>English names of months and days.</summary>
    public static string DateTimeToString(DateTime dateTime, string? format = null, IFormatProvider? provider = null) =>
        dateTime.ToString(format ?? "F", provider ?? CultureInfo.InvariantCulture);

    public static bool StringToDateTime(string? dateTimeString, out DateTime result, string? format = null) =>
        DateTime.TryParseExact(dateTimeString, format ?? "F", CultureInfo.InvariantCulture, DateTimeStyles.None, out result);
}
