using System.Text.Json.Serialization;

namespace QuietPieces.Game.Tables;

/// <summary>config_game: one setting.</summary>
public sealed class ConfigGameRawMeta : IPrimaryKey
{
    [JsonPropertyName("key")] public string Key { get; set; } = "";

    [JsonPropertyName("value")] public string Value { get; set; } = "";

    public object GetKey() => Key;
}

/// <summary>config_region: one setting with a value for each country.</summary>
public sealed class ConfigRegionRawMeta : IPrimaryKey
{
    [JsonPropertyName("key")] public string Key { get; set; } = "";

    [JsonPropertyName("other")] public string Other { get; set; } = "";

    [JsonPropertyName("us")] public string Us { get; set; } = "";

    [JsonPropertyName("ca")] public string Ca { get; set; } = "";

    [JsonPropertyName("au")] public string Au { get; set; } = "";

    [JsonPropertyName("jp")] public string Jp { get; set; } = "";

    [JsonPropertyName("gb")] public string Gb { get; set; } = "";

    [JsonPropertyName("ru")] public string Ru { get; set; } = "";

    [JsonPropertyName("br")] public string Br { get; set; } = "";

    [JsonPropertyName("in")] public string In { get; set; } = "";

    [JsonPropertyName("id")] public string Id { get; set; } = "";

    [JsonPropertyName("mx")] public string Mx { get; set; } = "";

    [JsonPropertyName("co")] public string Co { get; set; } = "";

    [JsonPropertyName("cl")] public string Cl { get; set; } = "";

    /// <summary>The cell of the player's country, even where it is empty.</summary>
    public static string RegionPredicate(ConfigRegionRawMeta row) => QelFAppInfo.GetCountryCode_v2().ToLowerInvariant() switch
    {
        "us" => row.Us,
        "ca" => row.Ca,
        "au" => row.Au,
        "jp" => row.Jp,
        "gb" => row.Gb,
        "ru" => row.Ru,
        "br" => row.Br,
        "in" => row.In,
        "id" => row.Id,
        "mx" => row.Mx,
        "co" => row.Co,
        "cl" => row.Cl,
        _ => row.Other,
    };

    public static int GetInt(string key, int otherwise) => QelXMaster.GroupConfigIntValue<ConfigRegionRawMeta>(key, RegionPredicate, otherwise);

    public static string GetString(string key, string otherwise) => QelXMaster.GroupConfigStringValue<ConfigRegionRawMeta>(key, RegionPredicate, otherwise);

    public static int[]? GetIntArray(string key) => QelXMaster.GroupConfigIntArrayValue<ConfigRegionRawMeta>(key, RegionPredicate);

    public object GetKey() => Key;
}

/// <summary>config_user_group: one setting with a value for each group of players.</summary>
public sealed class ConfigUserGroupRawMeta : IPrimaryKey
{
    [JsonPropertyName("key")] public string Key { get; set; } = "";

    [JsonPropertyName("default")] public string GroupDefault { get; set; } = "";

    [JsonPropertyName("group_a")] public string GroupA { get; set; } = "";

    [JsonPropertyName("group_b")] public string GroupB { get; set; } = "";

    public object GetKey() => Key;
}

/// <summary>config_device: one setting for weak and for strong computers.</summary>
public sealed class ConfigDeviceRawMeta : IPrimaryKey
{
    [JsonPropertyName("key")] public string Key { get; set; } = "";

    [JsonPropertyName("low")] public string LowValue { get; set; } = "";

    [JsonPropertyName("high")] public string HighValue { get; set; } = "";

    public object GetKey() => Key;
}

/// <summary>config_coreplay: which kinds of pictures are on.</summary>
public sealed class ConfigCoreplayRawMeta : IPrimaryKey
{
    [JsonPropertyName("type_id")] public int TypeId { get; set; }

    [JsonPropertyName("switch")] public int Switch { get; set; }

    public object GetKey() => TypeId;
}

/// <summary>config_ui_motion: a named feedback and the resources that it plays.</summary>
public sealed class ConfigUiMotionRawMeta : IPrimaryKey
{
    [JsonPropertyName("motion")] public string MotionName { get; set; } = "";

    [JsonPropertyName("id")] public string ResourceIds { get; set; } = "";

    public object GetKey() => MotionName;
}

/// <summary>config_jigsaw_difficulty_set: a number of pieces that is offered.</summary>
public sealed class ConfigJigsawDifficultySetRawMeta : IPrimaryKey
{
    [JsonPropertyName("id")] public string Id { get; set; } = "";

    [JsonPropertyName("jigsaw_difficulty")] public int PieceCount { get; set; }

    [JsonPropertyName("device_type")] public string DeviceType { get; set; } = "";

    [JsonPropertyName("jigsaw_piece_shape")] public int ShapeType { get; set; }

    [JsonPropertyName("switch")] public bool IsOpen { get; set; }

    [JsonPropertyName("replay_rate")] public int PlayRate { get; set; }

    [JsonIgnore] public bool GetIsPad => DeviceType == "pad";

    /// <summary>-1 is none.</summary>
    [JsonIgnore] public int GetDifficulty => ShapeType switch
    {
        1 => PieceCount,
        2 => PieceCount + 10000,
        _ => -1,
    };

    public object GetKey() => Id;
}
