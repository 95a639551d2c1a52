namespace QuietPieces.Base.Core;

/// <summary>Adds to an error report what was going on.</summary>
public interface IQelMetaData
{
    void Fill(Dictionary<string, object?> map);
}

public static class QelMetaData
{
    private static IQelMetaData? _metadata;

    static QelMetaData() => Statics.OnReset(() => _metadata = null);

    public static void Init(IQelMetaData data) => _metadata = data;

    public static void Fill(Dictionary<string, object?> map)
    {
        try
        {
            _metadata?.Fill(map);
        }
        catch (Exception e)
        {
            // A report without its context is better than none.
            Engine.Log.Info(e.ToString());
        }
    }
}
