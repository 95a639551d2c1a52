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

    /// <summary>Straight from what ships: for a game that can't begin, and so never reads its tables.</summary>
    public static string GetShippedText(int id, string otherwise)
    {
        try
        {
            string table = QelConfigPathUtil.GetInitCsvFilePath(QelConfigPathUtil.RemoteCsvFolderName, "CMS/cms_language", "csv"), number = id.ToString(CultureInfo.InvariantCulture);
            var rows = (List<CmsLanguageRawMeta>)QelCSVUtil.ModelListWithContent(PackedTables.TextOf(table) ?? "", QelCSVUtil.DataStart, typeof(CmsLanguageRawMeta));
            return rows.Find(row => row.id == number) is { } row ? Plain(row.GetContent(QelFAppInfo.GetSystemLanguageForShort())) : otherwise;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return otherwise;
        }
    }

    public static string GetENTextWithId(int id, string otherwise) =>
        Texts() is not null && _english.TryGetValue(id.ToString(CultureInfo.InvariantCulture), out string? text) ? text : otherwise;

    public static bool IsEnglish() => CmsLanguageRawMeta.IsEnglish(Language);

    public static string Format(int id, string otherwise, params object[] values) => string.Format(CultureInfo.InvariantCulture, GetTextWithId(id, otherwise), values);

    /// <summary>Tables write a comma and a new line otherwise.</summary>
    private static string Plain(string text) => text.Replace("\\m", "\n").Replace('^', ',');

    /// <summary>A question before the tables are ready must not freeze the defaults in place.</summary>
    private static Dictionary<string, string>? Texts()
    {
        if (_texts is { Count: > 0 } || !QelXMaster.IsInitializeFinished) return _texts;
        string language = Language;
        _texts = [];
        foreach (var row in QelXMaster.GetRawMetas<CmsLanguageRawMeta>())
        {
            _texts[row.id] = Plain(row.GetContent(language));
            _english[row.id] = row.en;
        }

        return _texts;
    }
}
