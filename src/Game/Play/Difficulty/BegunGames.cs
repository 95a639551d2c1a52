namespace QuietPieces.Game.Play;

/// <summary>
/// The saved games of a picture that a click can go on with: its last one, and what another cut has with as many pieces.
/// Any other number of pieces begins afresh, and they are lost.
/// </summary>
public sealed class BegunGames
{
    private readonly JigsawPictureMeta[] _records;
    private readonly Dictionary<JigsawDifficulty, IReadOnlySet<int>> _placed = [];
    private readonly JigsawDifficultyInfo _last;

    public BegunGames(JigsawPictureMeta last)
    {
        _last = (JigsawDifficultyInfo)(JigsawDifficulty)last.Difficult;
        _records = [.. JigsawDifficultyInfo.GetLut().Values.Where(info => info.PieceCount == _last.PieceCount)
            .Select(info => new JigsawPictureMeta(last.PictureMeta) { Difficult = (int)info.Difficulty })];
        foreach (var record in _records)
        {
            var saved = JigsawDataStorage.Get(record);
            saved.TryLoadData();
            if (saved.IsTouched || saved.IsHeld) _placed[(JigsawDifficulty)record.Difficult] = saved.GetFinishedPens()?.ToHashSet() ?? [];
            JigsawDataStorage.Release(ref saved!);
        }
    }

    /// <summary>Whether "start" goes on with a saved game of this difficulty. The last one counts before its first piece, too.</summary>
    public bool Has(JigsawDifficulty difficulty) => difficulty == _last.Difficulty || _placed.ContainsKey(difficulty);

    /// <summary>The round cuts that can be chosen. Where they are switched off, these are the games that were begun before.</summary>
    public IReadOnlyList<JigsawDifficulty> Rounds =>
        JigsawDifficultyInfo.CustomShapeEnable() ? JigsawDifficultyConfig.Instance.GetRoundDifficulties() : [.. JigsawDifficultyConfig.Instance.GetRoundDifficulties().Where(Has)];

    /// <summary>The pieces that are in their places.</summary>
    public IReadOnlySet<int> Placed(JigsawDifficulty difficulty) => _placed.GetValueOrDefault(difficulty) ?? new HashSet<int>();

    public int Percent(JigsawDifficulty difficulty) => Placed(difficulty).Count * 100 / _last.PieceCount;

    /// <summary>Whether a start with this difficulty deletes the saved games: it does with another number of pieces.</summary>
    public bool IsLostWith(JigsawDifficulty difficulty) => _placed.Count > 0 && ((JigsawDifficultyInfo)difficulty).PieceCount != _last.PieceCount;

    public void Delete() => Array.ForEach(_records, JigsawDataStorage.DeleteData);
}
