using SQLite;

namespace QuietPieces.Base.Downloads;

/// <summary>res_resource: a resource by number, and when it is wanted.</summary>
public sealed class ResourceMeta : IPrimaryKey
{
    [Unique] public int resource_id { get; set; }

    public string name { get; set; } = "";

    /// <summary>The number of its bundle, for what lies in one.</summary>
    public string resource_group { get; set; } = "";

    public string path { get; set; } = "";

    /// <summary>The phases of the app that want it, as bits.</summary>
    public int lifetime { get; set; }

    public int loader_type { get; set; }

    /// <summary>Stands for everything in its folder or bundle.</summary>
    public bool batch_load { get; set; }

    public bool auto_load { get; set; }

    public string resource_description { get; set; } = "";

    public object GetKey() => resource_id;
}

/// <summary>res_asset_bundle: a shipped bundle.</summary>
public sealed class AssetBundleMeta : IPrimaryKey
{
    private string _name = "";
    private string _path = "";

    [Unique] public int bundle_id { get; set; }

    public string name { get => _name; set => _name = value.ToLowerInvariant(); }

    public string path { get => _path; set => _path = value.ToLowerInvariant(); }

    /// <summary>Numbers of the bundles that must be open first, as in "3_7".</summary>
    public string dependencies { get; set; } = "";

    public int location { get; set; }

    public string hash { get; set; } = "";

    public string bundle_description { get; set; } = "";

    public object GetKey() => bundle_id;
}
