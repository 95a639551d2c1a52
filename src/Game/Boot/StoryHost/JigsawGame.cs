namespace QuietPieces.Game.Boot;

/// <summary>A thing of the story is repaired with a small puzzle.</summary>
internal sealed class JigsawGame : BaseItemFixGame<JigsawResource, JigsawSlide>
{
    private const int OtherCounts = 64;

    /// <summary>The puzzle of a thing, or of no thing in particular.</summary>
    internal static JigsawPictureMeta CombineJigsawPictureMeta(SceneActionData? action, PictureMeta picture)
    {
        var record = new JigsawPictureMeta(picture, new ItemSource(PageSourceType.JigsawRescueGameSlide)) { MiniGameMode = true };
        if (action is not null) record.SetPictureDifficulty(action.Difficulty is 16 or 36 ? action.Difficulty : OtherCounts);
        return record;
    }

    protected override PageSourceType GetPaintSourceType() => PageSourceType.JigsawSlide;

    protected override IEnumerable<DownloadItem> DownloadItemsFromMeta(PictureMeta meta) =>
        JigsawDownloadItemBuilder.BuildJigsawCoreDownloadItems(CombineJigsawPictureMeta(null, meta));

    protected override void StartDecode(SceneActionData actionData, PictureMeta meta, Action<bool, JigsawResource?> finishedCallback)
    {
        new JigsawMotionPreloader().Preload(meta, null);
        var decoder = new JigsawRescueGameDecoder(actionData, CombineJigsawPictureMeta(actionData, meta));
        decoder.FinishCallback += (code, resource) => finishedCallback(code == 0, resource as JigsawResource);
        decoder.Start(meta);
    }

    protected override object[] BuildFixGameLaunchParams(PictureMeta meta, JigsawResource resource) =>
        [resource.JigsawPictureMeta, resource];
}
