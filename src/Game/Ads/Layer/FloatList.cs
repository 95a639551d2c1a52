using System.Globalization;

namespace QuietPieces.Game.Ads;

/// <summary>The newest few values of something, kept as one text. What is no number is skipped.</summary>
internal static class FloatList
{
    private const char Separator = '|';

    public static string Text(float value) => value.ToString(CultureInfo.InvariantCulture);

    public static List<float> Read(string key)
    {
        var values = new List<float>();
        foreach (string piece in QelAdManager.BasicPreferences.GetString(key, "").Split(Separator))
        {
            if (float.TryParse(piece, CultureInfo.InvariantCulture, out float value)) values.Add(value);
        }

        return values;
    }

    /// <summary>Adds one and drops the oldest beyond the most. Answers what is left.</summary>
    public static List<float> Remember(string key, int most, float value)
    {
        var values = Read(key);
        values.Add(value);
        values.RemoveRange(0, Math.Max(0, values.Count - Math.Max(1, most)));
        QelAdManager.BasicPreferences.SetString(key, string.Join(Separator, values.Select(Text)));
        return values;
    }
}
