namespace QuietPieces.Game.Ui;

/// <summary>Texts by number, in the player's language.</summary>
public static class QelLanguage
{
    private static Dictionary<string, string>? _texts;

    static QelLanguage() => Statics.OnReset(() => _texts = null);

    /// <summary>A missing or empty text gives the caller's own.</summary>
    public static string GetTextWithId(int id, string otherwise = "")
    {
        // A question before the tables are ready must not freeze the defaults in place.
        if (!QelXMaster.IsInitializeFinished) return otherwise;
        _texts ??= Load();
        return _texts.TryGetValue(id.ToString(System.Globalization.CultureInfo.InvariantCulture), out string? text) && text.Length > 0 ? text : otherwise;
    }

    public static string Format(int id, string otherwise, params object[] values) => string.Format(System.Globalization.CultureInfo.InvariantCulture, GetTextWithId(id, otherwise), values);

    private static Dictionary<string, string> Load()
    {
        string language = QelFAppInfo.GetSystemLanguageForShort();
        var texts = new Dictionary<string, string>();
        foreach (var row in QelXMaster.GetRawMetas<CmsLanguageRawMeta>()) texts[row.id] = row.GetContent(language).Replace("\\m", "\n").Replace('^', ',');
        return texts;
    }
}
