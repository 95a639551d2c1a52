using System.Globalization;
using System.Text.Json;

namespace QuietPieces.Story;

/// <summary>How the decoding of a scene ended.</summary>
public enum ResultCode
{
    Ok = 0,
    VersionLow = 1,
    ZunError = 10,
    AssetBundleError = 20,
}

/// <summary>What was made of somebody's files.</summary>
public abstract class Resource<T>(T input) : IResource
{
    private volatile bool _canceled;

    public bool Canceled
    {
        get => _canceled;
        protected set => _canceled = value;
    }

    public T Input { get; } = input;

    /// <summary>Pixels of the whole picture.</summary>
    public int OriginalTextureWidth { get; protected set; }

    public int OriginalTextureHeight { get; protected set; }

    public bool Success { get; protected set; }

    public void Cancel() => Canceled = true;

    public abstract object? GetResource();

    public abstract bool Ready();

    public abstract void Release();
}

/// <summary>A scene, decoded: its layers with their places, and the template with its people. Whoever holds it releases it.</summary>
public sealed class MainStoryResource(SceneData input) : Resource<SceneData>(input)
{
    public const string PrefixBefore = "b", PrefixAfter = "a", PrefixHighlight = "redlight", PrefixPoint = "p";
    internal const int Width = 1712, Height = 2048;
    private const int LargestLayer = 4096;

    public ObjectRawData[] ObjectRawDataArray { get; private set; } = [];

    /// <summary>Of the things that the scene offers.</summary>
    public List<ObjectRawData> UsedObjectRawDataList { get; } = [];

    /// <summary>The layers' pictures by name, without the backgrounds.</summary>
    public Dictionary<string, Texture>? ExtraResource { get; internal set; }

    /// <summary>The backgrounds: "b0", until the place is clean, and "a0".</summary>
    public Dictionary<string, Backdrop> Backdrops { get; } = [];

    /// <summary>The clean-up, if there is one, decides which background is seen.</summary>
    public bool IsClean => Input.Components.Find(static action => action.RepairAnimType == SceneView.RepairAnimClean) is { IsFinish: true };

    public int ItemCount { get; private set; }

    /// <summary>The scene's template. Use it through a copy.</summary>
    public SceneObject? PrefabRoot { get; internal set; }

    public Bundle? RawAsset { get; internal set; }

    public Bundle? ExtraAsset { get; internal set; }

    /// <summary>Pictures that the template shows.</summary>
    internal List<Texture> PrefabTextures { get; } = [];

    /// <summary>Reads where everything lies. Fails for a table from which no scene can be built.</summary>
    public void Build()
    {
        Canceled = Success = false;
        (OriginalTextureWidth, OriginalTextureHeight) = (Width, Height);
        ObjectRawDataArray = JsonSerializer.Deserialize<ObjectRawDataList>(File.ReadAllText(Input.Json.ReadPath))?.RawDataArray ?? [];
        if (ObjectRawDataArray.Length == 0) throw new InvalidDataException("-->> find_diff object data is null");
        if (Array.Find(ObjectRawDataArray, static d => d.width is < 0 or > LargestLayer || d.height is < 0 or > LargestLayer) is { } wrong)
        {
            throw new InvalidDataException($"{wrong.layer} has {wrong.width} × {wrong.height} pixels");
        }

        HashSet<int> ids = [.. ObjectRawDataArray.Where(static d => d.layer.StartsWith(PrefixPoint, StringComparison.Ordinal))
            .Select(static d => d.GetItemID())];
        ItemCount = ids.Count;
        Input.CheckAcitonConfig(ids, this);
        Success = true;
    }

    public ItemResource ItemBefore(int id) => GetItemResource(Name(PrefixBefore, id));

    public ItemResource ItemAfter(int id) => GetItemResource(Name(PrefixAfter, id));

    public ItemResource ItemHighlight(int id) => GetItemResource(Name(PrefixHighlight, id));

    public ItemResource GetItemResource(string key) => new(ExtraResource?.GetValueOrDefault(key), GetMeta(key));

    /// <summary>True gives the neglected background: the change of pictures on the page runs backwards.</summary>
    public Texture? GetBgTexture(bool isAfter) => Backdrops.GetValueOrDefault(isAfter ? Backdrop.Neglected : Backdrop.Clean)?.Picture;

    /// <summary>Counted upwards from the picture's lower edge.</summary>
    public Vector2 GetGuidePoint(int id)
    {
        var point = GetMeta(Name(PrefixPoint, id))!;
        return new(point.x, Height - point.y);
    }

    public ObjectRawData? GetMeta(string key) => Array.Find(ObjectRawDataArray, data => data.layer == key);

    public override object GetResource() => this;

    public override bool Ready() => Success && ExtraResource is not null && PrefabRoot.Alive();

    public override void Release()
    {
        foreach (var texture in ExtraResource?.Values ?? Enumerable.Empty<Texture>()) texture.Dispose();
        foreach (var backdrop in Backdrops.Values) backdrop.Dispose();
        foreach (var texture in PrefabTextures) texture.Dispose();
        Backdrops.Clear();
        PrefabTextures.Clear();
        ExtraResource = null;
        ExtraAsset?.Close(destroyAssets: true);
        if (PrefabRoot.Alive()) PrefabRoot.DestroyNow();
        RawAsset?.Close(destroyAssets: true);
        (ExtraAsset, PrefabRoot, RawAsset) = (null, null, null);
        Assets.ForgetUnused();
    }

    private static string Name(string prefix, int id) => prefix + id.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A layer: its picture and its place, as far as they are known.</summary>
public sealed record ItemResource(Texture? Texture2D, ObjectRawData? Meta);
