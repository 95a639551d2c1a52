using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_category: a category of pictures, or a tag.</summary>
public sealed class CmsCategoryRawMeta : IPrimaryKey
{
    private const string CacheFolder = "category";
    private string? _iconUrl;
    private string? _picUrl;

    [JsonPropertyName("ID"), Unique] public int Id { get; set; }

    /// <summary>Where the icon comes from: 0 is what ships, if it does, 1 is always the server.</summary>
    [JsonPropertyName("Source")] public int Source { get; set; }

    /// <summary>Its place in the gallery; -1 keeps it out.</summary>
    [JsonPropertyName("Sequence")] public int Order { get; set; }

    /// <summary>Only 1 is a category; all else is a tag.</summary>
    [JsonPropertyName("IsCategory")] public int IsCategory { get; set; }

    /// <summary>Stands in for a missing name or description.</summary>
    [JsonPropertyName("Des")] public string Des { get; set; } = "";

    [JsonPropertyName("NameID")] public int NameId { get; set; }

    [JsonPropertyName("DesID")] public int DesId { get; set; }

    [JsonPropertyName("Icon")] public string Icon { get; set; } = "";

    [JsonPropertyName("Pic")] public string Pic { get; set; } = "";

    [JsonPropertyName("Tag_pic_id_list")] public string PicIdList { get; set; } = "";

    [JsonPropertyName("Tag_icon")] public string TagIcon { get; set; } = "";

    /// <summary>Made while the game runs, and in no table.</summary>
    [JsonIgnore] public bool IsSpecialCategory { get; private set; }

    public static CmsCategoryRawMeta CreateRawMeta(int id, int nameId, string des, string picList) =>
        new() { Id = id, NameId = nameId, Des = des, PicIdList = picList, IsSpecialCategory = true };

    public static string GetCategoryCachePath() => QelUtils.GetCacheFilePath(CacheFolder);

    public static string GetBaseUrl() => QelXMaster.GameConfigStringValue("category_icon_url_remote");

    public string GetName() => QelLanguage.GetTextWithId(NameId, Des);

    public string GetDes() => QelLanguage.GetTextWithId(DesId, Des);

    /// <summary>Null for an unknown source.</summary>
    public string? GetIconUrl() => _iconUrl ??= Source switch
    {
        0 => CoverAddress(Icon),
        1 => Join(GetBaseUrl(), Icon),
        _ => null,
    };

    /// <summary>Empty for a theme without a picture.</summary>
    public string GetPicUrl() => _picUrl ??= CoverAddress(Pic);

    public string GetIconLocalPath() => LocalPath(Icon);

    public string GetPicLocalPath() => LocalPath(Pic);

    /// <summary>Of a theme's or a collection's picture: what ships, or else the server's. Empty where there is none.</summary>
    public static string CoverAddress(string file) =>
        file.Length == 0 ? "" : StreamFileHelper.GetConfig().Category.GetValueOrDefault(file) is { Length: > 0 } shipped ? shipped : Join(GetBaseUrl(), file);

    public object GetKey() => Id;

    /// <summary>Tables may come from a server: only the name counts, not the folders before it.</summary>
    private static string LocalPath(string file) => QelUtils.GetCacheFilePath($"{CacheFolder}/{QelUtils.GetFileNameFromUrl(file)}");

    private static string Join(string address, string file) =>
        address.Length == 0 || file.StartsWith('/') ? file : address.EndsWith('/') ? address + file : $"{address}/{file}";
}
