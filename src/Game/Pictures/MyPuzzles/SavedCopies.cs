namespace QuietPieces.Game.Pictures;

/// <summary>What was saved or shared last stays here until the next one. It may be a photo that the player has deleted.</summary>
public static class SavedCopies
{
    public const string Folder = "watermark";

    public static void Forget() => _ = QelFileUtil.DeleteFolderAsync(Path.Combine(QelFileUtil.RootPersistentDataPath(), Folder));
}
