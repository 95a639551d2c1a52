namespace QuietPieces.Game.Tables;

/// <summary>Which table has which rows. The content tool checks the sources with the same list.</summary>
public static class RowTypes
{
    public static Dictionary<string, Type> Config { get; } = new()
    {
        ["config_game"] = typeof(ConfigGameRawMeta),
        ["config_region"] = typeof(ConfigRegionRawMeta),
        ["config_user_group"] = typeof(ConfigUserGroupRawMeta),
        ["config_device"] = typeof(ConfigDeviceRawMeta),
        ["config_coreplay"] = typeof(ConfigCoreplayRawMeta),
        ["config_ui_motion"] = typeof(ConfigUiMotionRawMeta),
        ["config_jigsaw_difficulty_set"] = typeof(ConfigJigsawDifficultySetRawMeta),
    };

    public static Dictionary<string, Type> Cms { get; } = new()
    {
        ["cms_picture"] = typeof(CmsPictureRawMeta),
        ["cms_category"] = typeof(CmsCategoryRawMeta),
        ["cms_picture_send"] = typeof(CmsPictureSendRawMeta),
        ["cms_picture_order"] = typeof(CmsPictureOrderRawMeta),
        ["cms_picture_value_test"] = typeof(CmsPictureValueTestRawMeta),
        ["cms_language"] = typeof(CmsLanguageRawMeta),
    };

    /// <summary>Read before the table store is ready.</summary>
    public static Dictionary<string, Type> Local { get; } = new()
    {
        ["res_resource"] = typeof(ResourceMeta),
        ["res_asset_bundle"] = typeof(AssetBundleMeta),
    };

    /// <summary>Null for a table whose rows nobody reads yet.</summary>
    public static Type? Of(string table) => Config.GetValueOrDefault(table) ?? Cms.GetValueOrDefault(table) ?? Local.GetValueOrDefault(table);
}
