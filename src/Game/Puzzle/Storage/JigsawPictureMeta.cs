namespace QuietPieces.Game.Puzzle;

/// <summary>
/// A picture as a puzzle: the difficulty and the turns that were chosen for it, and where its files lie.
/// Made wherever one is needed; the database row is what all of them share.
/// </summary>
public sealed partial class JigsawPictureMeta : PaintInfoBase
{
    private const uint RotateFlag = 1;
    private static bool _hasTable;
    private string _imageDataUrl = "";
    private string _imageDataDes = "";
    private JigsawDataReport? _dataReport;
    private uint _flags;

    static JigsawPictureMeta() => Statics.OnReset(static () => _hasTable = false);

    public JigsawPictureMeta(PictureMeta pictureMeta, ItemSource? itemSource = null, BasePictureItem? basePictureItem = null)
        : base(pictureMeta, itemSource, basePictureItem) => InitData();

    /// <summary>The name is part of a file's name.</summary>
    public enum IconSize
    {
        Icon256 = 256,
    }

    /// <summary>Played inside the story.</summary>
    public bool MiniGameMode { get; set; }

    /// <summary>A JigsawDifficulty.</summary>
    public int Difficult { get; set; }

    /// <summary>The player never chose anything for this picture.</summary>
    public bool IsPreviousEmpty { get; private set; }

    public int PieceCount => ((JigsawDifficultyInfo)(JigsawDifficulty)Difficult).PieceCount;

    /// <summary>Pieces are turned. Setting it keeps it.</summary>
    public bool RotateMode
    {
        get => (_flags & RotateFlag) != 0;
        set
        {
            _flags = value ? _flags | RotateFlag : _flags & ~RotateFlag;
            SaveMeta();
        }
    }

    public int HighestFinishedDifficult => PictureMeta.GetJigsawHighestFinishedDifficult();

    public JigsawDataReport DataReport => _dataReport ??= new(this, this);

    public static bool IsDifficultyLegal(int difficulty) => JigsawDifficultyInfo.IsLegal((JigsawDifficulty)difficulty);

    /// <summary>Forgets the choice, and deletes every game that was begun.</summary>
    public static void ClearData(PictureMeta picture)
    {
        new JigsawPictureMeta(picture).ClearDifficult();
        JigsawDataStorage.DeleteAll(picture);
    }

    /// <summary>What this game has taken, over all its evenings. Where nothing is left of it, all games of the picture together.</summary>
    public int GetPlayedSeconds()
    {
        var saved = JigsawDataStorage.Get(this);
        bool isThere = saved.TryLoadData();
        int seconds = (int)saved.PlayedSeconds;
        JigsawDataStorage.Release(ref saved!);
        return isThere ? seconds : PictureMeta.GetPictureUserMeta().PictureTotalDuration;
    }

    public override void Reset() => InitData();

    public void InitData()
    {
        TrySetDataFromMeta(TryLoadFromDB());
        Refresh();
    }

    public void Refresh()
    {
        _imageDataUrl = PictureMeta.GetResourceBaseUrl() + "_pdata_36.json";
        _imageDataDes = $"{QelFileUtil.RootPersistentDataPath()}/jigsaw/{PictureMeta.GetID()}/{QelUtils.GetFileNameFromUrl(_imageDataUrl)}";
    }

    public void SaveMeta() => Write(Difficult, _flags);

    /// <summary>In the database alone; the record keeps what it has.</summary>
    public void ClearDifficult() => Write(0, 0);

    public void SetPictureDifficulty(int level)
    {
        Difficult = level;
        Refresh();
        SaveMeta();
    }

    /// <summary>Keeps the difficulty if it has more pieces than any that was finished before.</summary>
    public bool TrySaveHighestFinishedDifficult() => TrySaveHighest(Difficult);

    private bool TrySaveHighest(int difficulty)
    {
        if (CountPieces(HighestFinishedDifficult) >= CountPieces(difficulty)) return false;
        PictureMeta.SaveJigsawHighestFinishedDifficult(difficulty);
        return true;
    }

    private static int CountPieces(int difficulty) => IsDifficultyLegal(difficulty) ? ((JigsawDifficultyInfo)(JigsawDifficulty)difficulty).PieceCount : 0;

    private JigsawUserMeta? TryLoadFromDB()
    {
        try
        {
            return Database().Query<JigsawUserMeta>("SELECT * FROM JigsawUserMeta WHERE ID = ?", PictureMeta.GetID()).FirstOrDefault();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_DB, "[Jigsaw] Load JigsawUserMeta failed", e, null, FatalLevel.Normal);
            return null;
        }
    }

    private void TrySetDataFromMeta(JigsawUserMeta? row)
    {
        int otherwise = QelXMaster.GameConfigIntValue("jigsaw_difficulty", 36);
        if (row is null)
        {
            // The row may be lost, or can't be read just now. The game itself knows as much.
            Difficult = FindLatestSaved(PictureMeta);
            IsPreviousEmpty = Difficult == 0;
            if (IsPreviousEmpty) Difficult = otherwise;
            else _flags = HasTurnedPieces() ? RotateFlag : 0;
            return;
        }

        bool legal = IsDifficultyLegal(row.LastDifficult);
        (Difficult, _flags) = (legal ? row.LastDifficult : otherwise, row.Flags);
        if (legal && PictureMeta.IsPictureFinished) TrySaveHighest(row.LastDifficult);
    }

    private bool HasTurnedPieces()
    {
        var saved = JigsawDataStorage.Get(this);
        bool isTurned = saved.TryLoadData() && saved.HasTurnedPieces;
        JigsawDataStorage.Release(ref saved!);
        return isTurned;
    }

    private void Write(int difficulty, uint flags) =>
        QelDBUtil.InsertOrReplace(new JigsawUserMeta { ID = PictureMeta.GetID(), LastDifficult = difficulty, Flags = flags }, Database());

    private static SQLite.SQLiteConnection Database()
    {
        var database = QelDBUtil.GetSqLiteConnection();
        if (!_hasTable) database.CreateTable<JigsawUserMeta>();
        _hasTable = true;
        return database;
    }
}
