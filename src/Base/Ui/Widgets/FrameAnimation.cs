using System.Globalization;
using System.Text.RegularExpressions;

namespace QuietPieces.Base.Ui;

/// <summary>Shows numbered pictures one after another.</summary>
public sealed partial class FrameAnimation : Component
{
    private static readonly Dictionary<string, Sprite[]> s_SpritePool = [];

    [Setting] public Image? targetImage;
    [Setting] public string firstFrameAddress = "";

    /// <summary>Numbers have five digits.</summary>
    [Setting] public bool enableFrameAnimeSuffixFormat;
    [Setting] public bool loop;

    /// <summary>The highest number that is looked for.</summary>
    [Setting] public int maxFrame;
    [Setting] private float speed = 1;
    private int _maxFrameRuntime = -1;
    private float _time;
    private int _currentFrame;
    private string _resAddressPrefix = "";
    private Sprite[] _runtimeSprites = [];

    static FrameAnimation() => Statics.OnReset(s_SpritePool.Clear);

    /// <summary>Pictures for each frame that is drawn.</summary>
    public float Speed
    {
        get => speed;
        set => speed = value;
    }

    /// <summary>The pictures of the older loading templates.</summary>
    public static string? GetLegacyAddressPrefix(SceneObject obj) => obj.Name switch
    {
        "LoadingPage1" => "ResArt/Image/Loading/LoadingPage1/Loading_",
        "LoadingPage4" => "ResArt/Image/Loading/LoadingPage4/loadingPenHolder_",
        "Loading" or "LoadingPage3" => "ResArt/Image/Loading/LoadingPage3/aniLogoLoading_",
        _ => null,
    };

    public bool IsLastFrame(int index) => index > _maxFrameRuntime;

    public string GetFrameAddress(int number) => _resAddressPrefix + number.ToString(enableFrameAnimeSuffixFormat ? "00000" : "0", CultureInfo.InvariantCulture);

    /// <summary>Loaded once for all.</summary>
    public static Sprite[] PreloadAnimation(string prefix, Func<Sprite[]> loader)
    {
        if (!s_SpritePool.TryGetValue(prefix, out var sprites)) s_SpritePool[prefix] = sprites = loader();
        return sprites;
    }

    public void Refresh(int frame, bool force)
    {
        if (_runtimeSprites.Length == 0) return;
        frame = Math.Clamp(frame, 0, _maxFrameRuntime);
        if (frame == _currentFrame && !force) return;
        _currentFrame = frame;
        targetImage!.Sprite = _runtimeSprites[frame];
    }

    protected override void OnFirstFrame()
    {
        targetImage ??= Owner.Get<Image>();
        if (Prefix().Match(firstFrameAddress) is { Success: true } match) _resAddressPrefix = match.Value;
        _runtimeSprites = PreloadAnimation(_resAddressPrefix, LoadFrames);
        _maxFrameRuntime = _runtimeSprites.Length - 1;
        if (_runtimeSprites.Length < 2) Enabled = false;
        Refresh(0, force: true);
    }

    protected override void OnFrame()
    {
        _time += speed;
        if (loop && _time >= _runtimeSprites.Length) _time = 0;
        // Out of sight it would only keep the game busy.
        if (Screen.Window.Overlaps(Screen.RectOf(targetImage!.Transform))) Refresh((int)_time, force: false);
    }

    [GeneratedRegex(@"[\w \d /]+_")]
    private static partial Regex Prefix();

    private Sprite[] LoadFrames()
    {
        var frames = new List<Sprite>();
        for (int i = 0; i <= maxFrame && StaticResourceLoader.Find<Sprite>(GetFrameAddress(i)) is { } frame; i++) frames.Add(frame);
        return [.. frames];
    }
}
