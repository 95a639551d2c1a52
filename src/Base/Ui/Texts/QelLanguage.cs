using System.Globalization;

namespace QuietPieces.Base.Ui;

/// <summary>Texts by number, in the player's language. The language is chosen once in a run.</summary>
public static class QelLanguage
{
    private static Dictionary<string, string>? _texts;
    private static Dictionary<string, string> _english = [];

    static QelLanguage() => Statics.OnReset(static () => (_texts, _english) = (null, []));

    /// <summary>The short code of the language that is shown.</summary>
    private static string Language => QelXMaster.GameConfigBoolValue("local_language_switch", true) ? QelFAppInfo.GetSystemLanguageForShort() : "en";

    /// <summary>How that language writes dates; as in English where the texts are.</summary>
    public static CultureInfo Culture
    {
        get
        {
            try
            {
                return CultureInfo.GetCultureInfo(IsEnglish() && Language != "ko" ? "en-US" : Language);
            }
            catch (CultureNotFoundException)
            {
                // This system knows no language at all.
                return CultureInfo.InvariantCulture;
            }
        }
    }

    /// <summary>A missing or empty text gives the caller's own.</summary>
    public static string GetTextWithId(int id, string otherwise = "") => GetTextWithId(id.ToString(CultureInfo.InvariantCulture), otherwise);

    public static string GetTextWithId(string? id, string otherwise) =>
        !string.IsNullOrEmpty(id) && Texts() is { } texts && texts.TryGetValue(id, out string? text) && text.Length > 0 ? text : otherwise;

    public static string GetENTextWithId(int id, string otherwise) =>
        Texts() is not null && _english.TryGetValue(id.ToString(CultureInfo.InvariantCulture), out string? text) ? text : otherwise;

    public static bool IsEnglish() => CmsLanguageRawMeta.IsEnglish(Language);

    public static string Format(int id, string otherwise, params object[] values) => string.Format(CultureInfo.InvariantCulture, GetTextWithId(id, otherwise), values);

    /// <summary>A question before the tables are ready must not freeze the defaults in place.</summary>
    private static Dictionary<string, string>? Texts()
    {
        if (_texts is { Count: > 0 } || !QelXMaster.IsInitializeFinished) return _texts;
        string language = Language;
        _texts = [];
        foreach (var row in QelXMaster.GetRawMetas<CmsLanguageRawMeta>())
        {
            _texts[row.id] = row.GetContent(language).Replace("\\m", "\n").Replace('^', ',');
            _english[row.id] = row.en;
        }

        return _texts;
    }
}
