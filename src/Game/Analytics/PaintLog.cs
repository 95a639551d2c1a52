namespace QuietPieces.Game.Analytics;

/// <summary>What is reported about a picture that is being played.</summary>
public static class PaintLog
{
    public static void InitData(PaintInfoBase paintInfo) { }

    public static Dictionary<string, object?> GetEndEsLogDic(Dictionary<string, object?> fields, int duration, PictureMeta picture) => fields;
}
