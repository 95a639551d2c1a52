namespace QuietPieces.Game.CorePlay;

/// <summary>Knows the kinds of games. The first that accepts a picture plays it.</summary>
public static class CorePlayHelper
{
    private static readonly OrderedDictionary<Type, ICorePlayLauncher> CorePlayLaunchers = [];
    private static readonly OrderedDictionary<Type, IPictureFinishViewBuilder> PictureFinishViewBuilders = [];

    static CorePlayHelper() => Statics.OnReset(static () =>
    {
        CorePlayLaunchers.Clear();
        PictureFinishViewBuilders.Clear();
    });

    public static void RegisterCorePlayLauncher(ICorePlayLauncher launcher)
    {
        if (CorePlayLaunchers.ContainsKey(launcher.GetType())) return;
        launcher.Init();
        CorePlayLaunchers[launcher.GetType()] = launcher;
    }

    public static void RegisterPictureFinishView(IPictureFinishViewBuilder builder) => PictureFinishViewBuilders.TryAdd(builder.GetType(), builder);

    public static ICorePlayLauncher GetLauncher(PictureMeta picture) =>
        CorePlayLaunchers.Values.FirstOrDefault(launcher => launcher.IsValid(picture)) ?? throw new InvalidOperationException("core play launcher not found");

    public static IPictureDownloadBuilder GetDownloadItemBuilder(PictureMeta picture) => GetLauncher(picture).GetPictureDownloadBuilder();

    public static IPictureFinishViewBuilder GetPictureFinishViewBuilder(PictureMeta picture) =>
        PictureFinishViewBuilders.Values.FirstOrDefault(builder => builder.IsValid(picture)) ?? throw new InvalidOperationException("core play finishViewBuilder not found");
}
