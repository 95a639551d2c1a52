namespace QuietPieces.Story;

/// <summary>
/// The empty place, neglected or clean. Its picture goes on far to both sides of a narrow window; in memory is what the window shows,
/// in the size in which it is shown.
/// </summary>
public sealed class Backdrop : IDisposable
{
    public const string Neglected = "b0", Clean = "a0";

    /// <summary>The same picture with what stands beside it. A scene may lack these.</summary>
    private const string Wide = "-wide";

    /// <summary>Enough for a moment, and for the light around it.</summary>
    private const int SmallHeight = 256;
    private readonly Bundle _bundle;
    private readonly string _file;

    private Backdrop(Bundle bundle, string file, Vector2 size, SceneFrame frame, Texture small, Texture picture)
    {
        (_bundle, _file, Size) = (bundle, file, size);
        (Frame, Small, Picture) = (frame, small, picture);
        Light = SoftLight.Of(small);
    }

    /// <summary>Of the whole picture, in its own pixels. The narrow one stands in its middle.</summary>
    public Vector2 Size { get; }

    /// <summary>All of it, coarse.</summary>
    public Texture Small { get; }

    /// <summary>All of it, blurred until nothing can be made out.</summary>
    public Texture Light { get; }

    /// <summary>What the window showed of it when <see cref="Picture"/> was made.</summary>
    public SceneFrame Frame { get; private set; }

    public Texture Picture { get; private set; }

    public static bool IsOne(string file) => file is Neglected or Clean or Neglected + Wide or Clean + Wide;

    /// <summary>With its sides if all of them have good ones. Null where one can't be read at all.</summary>
    public static async Task<Dictionary<string, Backdrop>?> OpenAll(Bundle bundle, string[] names, Action withoutSides)
    {
        if (await OpenAll(bundle, names, Wide) is { } wide) return wide;
        withoutSides();
        return await OpenAll(bundle, names, "");
    }

    /// <summary>The part for another window. The caller owns it until it is <see cref="Take"/>n. Null once the scene is closed.</summary>
    public Task<Texture?> Cut(SceneFrame frame) =>
        Background.Run(() => _bundle.Load<byte[]>(_file) is { } file ? Texture.Decode(file, frame.Part, frame.Width, frame.Height) : null);

    public void Take(SceneFrame frame, Texture picture)
    {
        Picture.Dispose();
        (Frame, Picture) = (frame, picture);
    }

    public void Dispose()
    {
        Small.Dispose();
        Light.Dispose();
        Picture.Dispose();
    }

    private static async Task<Dictionary<string, Backdrop>?> OpenAll(Bundle bundle, string[] names, string kind)
    {
        var frame = SceneFrame.Now;
        var all = await Task.WhenAll(names.Select(name => Background.Run(() => Open(bundle, name + kind, frame))));
        if (Array.TrueForAll(all, static one => one is not null)) return names.Zip(all).ToDictionary(static p => p.First, static p => p.Second!);
        foreach (var one in all) one?.Dispose();
        return null;
    }

    private static Backdrop? Open(Bundle bundle, string name, Func<Vector2, SceneFrame> inWindow)
    {
        if (bundle.Load<byte[]>(name) is not { } file) return null;
        var (width, height) = Texture.SizeOf(file);
        if (height != MainStoryResource.Height || width < MainStoryResource.Width) return null;
        var size = new Vector2(width, height);
        var small = Texture.Decode(file, new Rect(0, 0, width, height), width * SmallHeight / height, SmallHeight);
        if (small is null) return null;
        var frame = inWindow(size);
        if (Texture.Decode(file, frame.Part, frame.Width, frame.Height) is { } picture) return new Backdrop(bundle, name, size, frame, small, picture);
        small.Dispose();
        return null;
    }
}
