namespace QuietPieces.Game.Play;

/// <summary>What is reported about one visit to a puzzle.</summary>
public sealed class JigsawDataReport(PaintInfoBase paintInfo, JigsawPictureMeta picture)
{
    public const string JIGSAW_AB_ID = "jigsaw";
    private readonly PaintInfoBase _paintInfo = paintInfo;
    private readonly JigsawPictureMeta _picture = picture;
    private JigsawMetaMgr? _mgr;

    public static void AddClassicFlagForPicture(Dictionary<string, object?> fields, string pictureId) => fields["is_classic_pic"] = DataManager.Instance.IsRescuePictures(pictureId) ? 0 : 1;

    public void SetJigsawMgr(JigsawMetaMgr? mgr) => _mgr = mgr;

    public Dictionary<string, object?> GetPartCompleteBaseFields() => new()
    {
        ["pic_id"] = _paintInfo.PictureMeta.GetID(),
        ["pic_pen_count"] = _picture.PieceCount,
        ["pic_progress"] = _mgr?.GetProgress() ?? 0,
    };

    public Dictionary<string, object?> GetPartCompleteEvent() => GetPartCompleteBaseFields();

    public Dictionary<string, object?> GetJigsawPartCompleteESEventByPublic(Dictionary<string, object?> fields) => fields;
}
