namespace QuietPieces.Game.Boot;

/// <summary>Where a file with the pictures of all categories lay, there is now a folder for them.</summary>
public sealed class CacheImageUpgrade : QelUpgradeHelper
{
    public override string GetIdentify() => nameof(CacheImageUpgrade);

    public override IReadOnlyList<Action> GetUpgradeActions() => [ClearLocalCategoryIcon];

    private static void ClearLocalCategoryIcon()
    {
        string path = CmsCategoryRawMeta.GetCategoryCachePath();
        if (File.Exists(path)) File.Delete(path);
    }
}
