namespace QuietPieces.Base.Core;

/// <summary>Rows of picture grids.</summary>
public static class QelListUtils
{
    private const int FourGrid = 4;
    private const int Domain = 1001;

    /// <summary>Pictures in a row.</summary>
    public static int OneLineCount => Columns.Count;

    public static bool IsPictureIdLegal(string? id)
    {
        if (!string.IsNullOrEmpty(id)) return true;
        QelLog.LogFatal(Domain, "picture id IsNullOrEmpty", FatalLevel.Normal);
        return false;
    }

    /// <summary>As long as a row; the end of the last one stays empty. Lists with something beside them say how many pictures they have room for.</summary>
    public static T?[] GetMetasInRow<T>(int index, IReadOnlyList<T> list, int? columns = null) where T : class? => Row(index, list, columns ?? OneLineCount);

    public static T?[] GetMetasInRowForFourGrid<T>(int index, IReadOnlyList<T> list) where T : class? => Row(index, list, FourGrid);

    private static T?[] Row<T>(int index, IReadOnlyList<T> list, int length) where T : class?
    {
        var row = new T?[length];
        for (int i = 0; i < length && index * length + i < list.Count; i++) row[i] = list[index * length + i];
        return row;
    }
}
