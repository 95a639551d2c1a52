namespace QuietPieces.Game.Puzzle;

public sealed partial class JigsawPictureMeta
{
    protected override Dictionary<string, object?>? PictureClickFlurryEvents() => new() { ["pic_pen_count"] = PieceCount };

    protected override Dictionary<string, object?>? PictureClickESEvents()
    {
        QelAppLogUtil.ABLogFeatureAction(JigsawDataReport.JIGSAW_AB_ID, "jigsaw_picture_click", 1);
        QelAppLogUtil.ABLogAppAction("jigsaw_pic_click", 1);
        var fields = new Dictionary<string, object?> { ["pic_pen_count"] = PieceCount };
        JigsawDataReport.AddClassicFlagForPicture(fields, PictureMeta.GetID());
        return fields;
    }
}
