namespace QuietPieces.Game.Pictures;

/// <summary>What only the puzzle and the calendar can answer.</summary>
public sealed partial class PictureMeta
{
    static PictureMeta() => Statics.OnReset(static () => (JigsawGetPaintingPng, JigsawGetPaintLogInfo, WaitsForItsDay) = (null, null, null));

    public static event Action<GetPaintPngInfo>? JigsawGetPaintingPng;

    public static event Action<PaintLogInfo>? JigsawGetPaintLogInfo;

    /// <summary>The calendar's answer to <see cref="CanShowToday"/>.</summary>
    public static Func<PictureMeta, bool>? WaitsForItsDay { get; set; }

    public PaintLogInfo GetPaintLogInfo()
    {
        var info = new PaintLogInfo(this);
        JigsawGetPaintLogInfo?.Invoke(info);
        return info;
    }

    /// <summary>Asks for the path of the picture as it is now.</summary>
    public sealed class GetPaintPngInfo(PictureMeta meta)
    {
        public PictureMeta Meta { get; } = meta;

        public string PngPath { get; set; } = "";
    }

    /// <summary>Asks how many pieces lie.</summary>
    public sealed class PaintLogInfo(PictureMeta meta)
    {
        public PictureMeta Meta { get; } = meta;

        public int CompletedPieceCount { get; set; }
    }
}
