namespace QuietPieces.Game.Pictures;

/// <summary>What only the puzzle can answer.</summary>
public sealed partial class PictureMeta
{
    static PictureMeta() => Statics.OnReset(static () => (JigsawGetPaintingPng, JigsawGetPaintLogInfo) = (null, null));

    public static event Action<GetPaintPngInfo>? JigsawGetPaintingPng;

    public static event Action<PaintLogInfo>? JigsawGetPaintLogInfo;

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
