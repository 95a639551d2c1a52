using System.Globalization;

namespace QuietPieces.Game.Puzzle;

/// <summary>The list of puzzles was lost, or is an older one. The pieces themselves lie in files of their own, and bring their puzzles back.</summary>
public static class LostPuzzles
{
    private const string Progress = "progress_";

    /// <summary>The latest comes last, and so stands in front.</summary>
    public static void Find()
    {
        string puzzles = Path.Combine(QelFileUtil.InternalPersistentDataPath(), "puzzle");
        if (!Directory.Exists(puzzles)) return;
        foreach (string folder in Directory.GetDirectories(puzzles).OrderBy(Directory.GetLastWriteTimeUtc))
        {
            string id = Path.GetFileName(folder);
            if (!MyArtManager.CheckIsRescueGameMeta(id) && QelPictureMetaMgr.instance.GetStoryRelatedPicMeta(id) is { } picture) BringBack(picture, folder);
        }
    }

    /// <summary>Of several games of one picture the last one counts.</summary>
    private static void BringBack(PictureMeta picture, string folder)
    {
        int difficulty = Directory.GetFiles(folder, Progress + "*").OrderByDescending(File.GetLastWriteTimeUtc)
            .Select(static file => int.TryParse(Path.GetFileName(file)[Progress.Length..], NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0)
            .FirstOrDefault(JigsawPictureMeta.IsDifficultyLegal);
        if (difficulty == 0) return;
        var record = new JigsawPictureMeta(picture) { Difficult = difficulty };
        var saved = JigsawDataStorage.Get(record);
        bool isThere = saved.TryLoadData() && saved.IsTouched;
        var (home, isTurned) = (saved.GetFinishedPens()?.Count ?? 0, saved.HasTurnedPieces);
        JigsawDataStorage.Release(ref saved!);
        if (!isThere) return;
        var status = home == record.PieceCount ? PaintStatus.FINISHED : PaintStatus.PAINT;
        if (picture.PaintStatus >= status) return;
        record.SetPictureDifficulty(difficulty);
        record.RotateMode = isTurned;
        picture.SetProgress(100 * home / record.PieceCount);
        picture.SetStatus(status);
        MyArtManager.instance.InsertToMyArt(picture);
    }
}
