namespace QuietPieces.Game.CorePlay;

/// <summary>Something worth knowing while a picture loads.</summary>
public sealed class LoadingTipMeta(int languageId, string? iconPath = null)
{
    public int GetLanguageId() => languageId;

    public string? GetIconPath() => iconPath;
}
