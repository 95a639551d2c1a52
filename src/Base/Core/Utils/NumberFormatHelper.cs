using System.Globalization;

namespace QuietPieces.Base.Core;

/// <summary>Large numbers in few characters.</summary>
public static class NumberFormatHelper
{
    private const int MostCharacters = 5;
    private static readonly string[] nFormat = ["", "K", "M", "B"];

    /// <summary>9,999, then 12.35K.</summary>
    public static string FormatNumber(double value)
    {
        if (value < 10_000) return value.ToString("N0", CultureInfo.CurrentCulture);
        int count = 0;
        for (; value >= 1000 && count < nFormat.Length - 1; count++) value /= 1000;
        return TrimZero(value.ToString("N2", CultureInfo.CurrentCulture)) + nFormat[count];
    }

    public static string TrimZero(string strdec)
    {
        string separator = CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator;
        if (strdec.Contains(separator, StringComparison.Ordinal)) strdec = strdec.TrimEnd('0').TrimEnd(separator[0]);
        return strdec.Length > MostCharacters ? strdec[..MostCharacters] : strdec;
    }
}
