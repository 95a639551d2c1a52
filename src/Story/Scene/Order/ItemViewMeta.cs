using System.Globalization;

namespace QuietPieces.Story;

/// <summary>
/// What an object of a scene's template is, read from its name: "p-3-spine-l-7" is a person of item 3 who stands behind item 7.
/// </summary>
public sealed class ItemViewMeta
{
    public const string IDPrefixBefore = "b";
    public const string IDPrefixAfter = "a";
    public const string IDPrefixPerson = "p";
    public const string IDSuffixTexture = "tex";
    public const string IDSuffixHighlight = "bh";
    public const string IDSuffixParticle = "particle";
    public const string IDSuffixSpine = "spine";
    public const string IDSuffixAudio = "audio";

    /// <summary>Stands in for the item's picture.</summary>
    public const string IDFlagReplace = "r";
    public const string IDFlagOrderLow = "l";
    public const string IDFlagOrderHigh = "h";

    /// <summary>The item of effects that belong to none.</summary>
    public const int UnMappingItemId = 999;
    private readonly string _id;
    private readonly string _suffix;
    private readonly string? _flag;

    /// <summary>Fails on a name that isn't one.</summary>
    public ItemViewMeta(string id, SceneObject gameObject)
    {
        (_id, TargetObject) = (id, gameObject);
        string[] parts = id.Split('-');
        if (parts.Length < 3) throw new FormatException("Invalid Item name = " + id);
        (string prefix, _suffix) = (parts[0], parts[2]);
        ItemId = Number(parts[1]);
        SimpleId = prefix + ItemId.ToString(CultureInfo.InvariantCulture);
        if (parts.Length > 3) _flag = parts[3];
        if (parts.Length > 4) OrderBindId = Number(parts[4]);
        else if (parts.Length == 3 && prefix == IDPrefixPerson && _suffix == IDSuffixSpine) OrderBindId = ItemId;

        int Number(string text) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number)
            ? number : throw new FormatException("Invalid Item name = " + id);
    }

    public int ItemId { get; }

    /// <summary>The item that it is drawn with, or 0.</summary>
    public int OrderBindId { get; }

    /// <summary>As the item's layer is named: "b12".</summary>
    public string SimpleId { get; }

    public SceneObject TargetObject { get; }

    public bool IsBefore => Begins(IDPrefixBefore);

    public bool IsAfter => Begins(IDPrefixAfter);

    public bool IsRole => Begins(IDPrefixPerson);

    public bool IsSpine => _suffix == IDSuffixSpine;

    public bool IsParticle => _suffix == IDSuffixParticle;

    public bool IsHighlightBackground => _suffix == IDSuffixHighlight;

    public bool IsReplaceItem => _flag == IDFlagReplace;

    public bool IsBottomItem => _flag == IDFlagOrderLow;

    public bool IsHighItem => _flag == IDFlagOrderHigh;

    public bool UnMappingEffects => ItemId == UnMappingItemId;

    public static bool IsValidIdName(string id) => id.Contains('-') && id[0] is 'b' or 'a' or 'p';

    public int GetLayerOrder() => 0;

    private bool Begins(string prefix) => _id.StartsWith(prefix, StringComparison.Ordinal);
}
