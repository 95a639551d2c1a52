namespace QuietPieces.Game.Puzzle;

/// <summary>
/// The list of puzzles was lost, or is an older one, as after a power cut. Pieces and photos lie in files of their own, and bring their puzzles back.
/// </summary>
public static class LostPuzzles
{
    private static string Puzzles => Path.Combine(QelFileUtil.InternalPersistentDataPath(), "puzzle");

    public static void Find() => Find(onlyUnlisted: false);

    /// <summary>
    /// The last session broke off, and a power cut may have taken the list's last seconds. What it names is as it says: a last piece that was just laid
    /// is paid when its puzzle is opened.
    /// </summary>
    public static void FindUnlisted()
    {
        // Before My Puzzles sorts them.
        foreach (var picture in Saved().Where(LacksEarnings)) picture.SetStatus(PaintStatus.PAINT, forceUpdate: true);
        Find(onlyUnlisted: true);
    }

    private static void Find(bool onlyUnlisted)
    {
        QelPictureMetaMgr.instance.FindLostPhotos();
        foreach (var picture in Saved())
        {
            if ((onlyUnlisted && picture.PaintStatus >= PaintStatus.PAINT) || BringBack(picture) is not { } status) continue;
            picture.SetStatus(onlyUnlisted ? PaintStatus.PAINT : status);
            MyArtManager.instance.InsertToMyArt(picture);
        }
    }

    /// <summary>The latest comes last, and so stands in front.</summary>
    private static List<PictureMeta> Saved() => !Directory.Exists(Puzzles) ? [] :
    [
        .. Directory.GetDirectories(Puzzles).OrderBy(Directory.GetLastWriteTimeUtc).Select(static folder => Path.GetFileName(folder))
            .Where(static id => !MyArtManager.CheckIsRescueGameMeta(id)).Select(QelPictureMetaMgr.instance.GetStoryRelatedPicMeta).OfType<PictureMeta>(),
    ];

    /// <summary>Puzzles of the story, before it is loaded: it asks them what is repaired. My Puzzles doesn't have them.</summary>
    public static void FindRepairs()
    {
        foreach (var row in QelXMaster.GetRawMetas<ConfigStoryActionRawMeta>())
        {
            string folder = Path.Combine(Puzzles, row.RelatedPicId ?? "");
            if (string.IsNullOrEmpty(row.RelatedPicId) || !Directory.Exists(folder)
                || QelPictureMetaMgr.instance.GetStoryRelatedPicMeta(row.RelatedPicId) is not { } picture) continue;
            if (BringBack(picture) is { } status) picture.SetStatus(status, forceUpdate: false);
        }
    }

    /// <summary>
    /// The list has the picture's end, and the player's values lack the pieces that it brought: of each file a power cut takes other seconds.
    /// The saved game may lack its last moves, too. An earlier version didn't keep how many parts there were: there only a game that was never paid lacks any.
    /// </summary>
    private static bool LacksEarnings(PictureMeta picture)
    {
        if (!picture.IsPictureFinished) return false;
        var record = new JigsawPictureMeta(picture);
        int parts = QelPreferences.GetInt(JigsawDataStorage.PartsKey(record), 1);
        if (QelPreferences.GetInt(JigsawDataStorage.CreditedPartsKey(record), parts) >= parts) return false;
        var saved = JigsawDataStorage.Get(record);
        bool isPlayed = saved.TryLoadData() && saved.IsTouched;
        JigsawDataStorage.Release(ref saved!);
        return isPlayed;
    }

    /// <summary>Null where the list knows as much.</summary>
    private static PaintStatus? BringBack(PictureMeta picture)
    {
        if (picture.PaintStatus >= PaintStatus.FINISHED) return null;
        int difficulty = JigsawPictureMeta.FindLatestSaved(picture);
        if (difficulty == 0) return null;
        var record = new JigsawPictureMeta(picture) { Difficult = difficulty };
        var saved = JigsawDataStorage.Get(record);
        bool isThere = saved.TryLoadData() && saved.IsTouched;
        var (home, isTurned) = (saved.GetFinishedPens()?.Count ?? 0, saved.HasTurnedPieces);
        JigsawDataStorage.Release(ref saved!);
        if (!isThere) return null;
        var status = home == record.PieceCount ? PaintStatus.FINISHED : PaintStatus.PAINT;
        if (picture.PaintStatus >= status) return null;
        record.SetPictureDifficulty(difficulty);
        record.RotateMode = isTurned;
        picture.SetProgress(100 * home / record.PieceCount);
        return status;
    }
}
