namespace QuietPieces.Base.Spare;

/// <summary>The path of an asset, as a template names it.</summary>
public class AssetReferenceBase<T>
{
    public string runTimePath = "";
    public string assetFullPath = "";

    public static implicit operator string(AssetReferenceBase<T> reference) => reference.runTimePath;

    public bool IsNullOrEmpty() => string.IsNullOrEmpty(runTimePath);
}

public sealed class AssetReference : AssetReferenceBase<EngineObject>;

public sealed class GameObjectReference : AssetReferenceBase<SceneObject>;

/// <summary>Puts a copy of a template beside itself, in the editions that want it.</summary>
public sealed class GameObjectLoader : Component
{
    [Setting] public ProductName products;
    [Setting] public GameObjectReference address = new();
    private SceneObject? _prefab;

    /// <summary>The editions; this game is Vantor05.</summary>
    [Flags]
    public enum ProductName
    {
        Vantor01 = 1,
        Vantor02 = 2,
        Vantor03 = 4,
        Vantor05 = 16,
        Vantor07 = 64,
    }

    protected override void OnFirstFrame()
    {
        if (!products.HasFlag(ProductName.Vantor05) || address.IsNullOrEmpty()) return;
        _prefab = StaticResourceLoader.Load<SceneObject>(address);
        if (_prefab is null) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, $"Unable to load prefab {address.runTimePath}", FatalLevel.Normal);
        else _prefab.Clone(Owner.Parent);
    }
}

/// <summary>An index of resource paths.</summary>
public sealed class ResourceAddressMap
{
    public int ProjectId;
    public AddressInfo[] address = [];
    private Dictionary<string, AddressInfo>? _memory;

    public AddressInfo[] Address => address;

    [System.Text.Json.Serialization.JsonIgnore]
    public Dictionary<string, AddressInfo> Memory => _memory ??= address.ToDictionary(static a => a.resourcePath, StringComparer.Ordinal);

    public sealed class AddressInfo
    {
        public string resourcePath = "";
    }
}
