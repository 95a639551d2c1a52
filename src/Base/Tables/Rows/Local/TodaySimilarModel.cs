using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>similarity: pictures that are like another.</summary>
public sealed class TodaySimilarModel : IPrimaryKey
{
    private static Dictionary<string, TodaySimilarModel>? _modelCacheDic;

    static TodaySimilarModel() => Statics.OnReset(static () => _modelCacheDic = null);

    [Unique] public string PicId { get; set; } = "";

    public string SimList { get; set; } = "";

    /// <summary>As the table writes them, or null. The table is read at the first question.</summary>
    public static string? GetSimilarList(string pictureId) => (_modelCacheDic ??= LocalTables.ReadByKey<string, TodaySimilarModel>("similarity")).GetValueOrDefault(pictureId)?.SimList;

    public object GetKey() => PicId;
}
