/*
 * Maps table names to the row classes that hold them, in three groups, and judges whether loaded
 * rows leave a playable game. Of searches Config, then Cms, then Local, by exact, case-sensitive
 * name, and gives the first match. LeavesPlay goes by the list's element type: settings need one
 * row with a non-empty value, core play kinds one row of CmsPictureRawMeta.PuzzleType, pictures
 * one enabled row. An empty list of those three types therefore gives false, while rows of another
 * type, even none, give true.
 */
using System.Collections;

namespace QuietPieces.Base.Tables;

/// <summary>Which table has which rows. The content tool checks the sources with the same list, and ships every table, if only as its names.</summary>
public static class RowTypes
{
    /// <summary>
    /// The dictionary keeps the order in which the names are written, so a walk over it meets
    /// config_game first. The entries are set through the indexer: a name written twice would not
    /// throw, the later type would silently replace the earlier one. A new table needs its entry
    /// here, or in one of the other two groups, before Of can find it.
    /// </summary>
    public static IReadOnlyDictionary<string, Type> Config { get; } = new OrderedDictionary<string, Type>
    {
        ["config_game"] = typeof(ConfigGameRawMeta),
        ["config_region"] = typeof(ConfigRegionRawMeta),
        ["config_user_group"] = typeof(ConfigUserGroupRawMeta),
        ["config_device"] = typeof(ConfigDeviceRawMeta),
        ["config_coreplay"] = typeof(ConfigCoreplayRawMeta),
        ["config_ui_motion"] = typeof(ConfigUiMotionRawMeta),
        ["config_jigsaw_difficulty_set"] = typeof(ConfigJigsawDifficultySetRawMeta),
        ["config_popup_queue"] = typeof(ConfigPopupQueueRawMeta),
        ["config_feedback"] = typeof(ConfigFeedbackRawMeta),
        ["config_device_blacklist"] = typeof(ConfigDeviceBlacklistRawMeta),
        ["config_os_blacklist"] = typeof(ConfigOsBlacklistRawMeta),
        ["config_quest"] = typeof(ConfigQuestRawMeta),
        ["config_drop"] = typeof(ConfigDropRawMeta),
        ["config_item"] = typeof(ConfigItemRawMeta),
        ["config_paris_ad"] = typeof(ConfigParisAdRawMeta),
        ["config_adunit_ecpm"] = typeof(ConfigAdunitEcpmRawMeta),
        ["config_request_ecpm"] = typeof(ConfigRequestEcpmRawMeta),
        ["config_finish_page_style"] = typeof(ConfigFinishPageStyleRawMeta),
        ["config_story_scene"] = typeof(ConfigStorySceneRawMeta),
        ["config_story_action"] = typeof(ConfigStoryActionRawMeta),
        ["config_story_script"] = typeof(ConfigStoryScriptRawMeta),
        ["config_story_dialog"] = typeof(ConfigStoryDialogRawMeta),
        ["config_dynamic_classification_condition"] = typeof(ConfigDynamicClassificationConditionRawMeta),
        ["config_dynamic_classification_result"] = typeof(ConfigDynamicClassificationResultRawMeta),
    };

    /// <summary>
    /// The names are distinct from those in Config and Local, so the search order in Of does not
    /// matter now; a name added to two groups would resolve to the Config one first, then to this
    /// one. Rows come as a List of the type named here, and LeavesPlay recognises cms_picture by
    /// exactly that list type.
    /// </summary>
    public static IReadOnlyDictionary<string, Type> Cms { get; } = new OrderedDictionary<string, Type>
    {
        ["cms_picture"] = typeof(CmsPictureRawMeta),
        ["cms_category"] = typeof(CmsCategoryRawMeta),
        ["cms_picture_send"] = typeof(CmsPictureSendRawMeta),
        ["cms_picture_order"] = typeof(CmsPictureOrderRawMeta),
        ["cms_language"] = typeof(CmsLanguageRawMeta),
        ["cms_picture_value_test"] = typeof(CmsPictureValueTestRawMeta),
        ["cms_column_gallery"] = typeof(CmsColumnGalleryRawMeta),
        ["cms_topic"] = typeof(CmsTopicRawMeta),
        ["cms_banner"] = typeof(CmsBannerRawMeta),
        ["cms_dailyrec_local"] = typeof(CmsDailyrecLocalRawMeta),
        ["cms_dailypic"] = typeof(CmsDailypicRawMeta),
        ["cms_dailypic_lifetime"] = typeof(CmsDailypicLifetimeRawMeta),
        ["cms_jigsaw_daily_pic"] = typeof(CmsJigsawDailyPicRawMeta),
        ["cms_story"] = typeof(CmsStoryRawMeta),
        ["cms_story_content"] = typeof(CmsStoryContentRawMeta),
        ["cms_bonus_pics"] = typeof(CmsBonusPicsRawMeta),
        ["cms_deep_link"] = typeof(CmsDeepLinkRawMeta),
        ["cms_push_daily_new"] = typeof(CmsPushDailyNewRawMeta),
        ["cms_push_specific_date"] = typeof(CmsPushSpecificDateRawMeta),
    };

    /// <summary>Read by their owners, some of them before the table store is ready.</summary>
    public static IReadOnlyDictionary<string, Type> Local { get; } = new OrderedDictionary<string, Type>
    {
        ["res_resource"] = typeof(ResourceMeta),
        ["res_asset_bundle"] = typeof(AssetBundleMeta),
        ["res_sprite_atlas"] = typeof(SpriteAtlasMeta),
        ["config_ui_group"] = typeof(ThemeModels),
        ["similarity"] = typeof(TodaySimilarModel),
    };

    /// <summary>False where nothing could be played with these rows, however well they read.</summary>
    public static bool LeavesPlay(IList rows) => rows switch
    {
        List<ConfigGameRawMeta> settings => settings.Exists(static row => row.Value.Length > 0),
        List<ConfigCoreplayRawMeta> kinds => kinds.Exists(static row => row.TypeId == CmsPictureRawMeta.PuzzleType),
        List<CmsPictureRawMeta> pictures => pictures.Exists(static row => row.Enable),
        _ => true,
    };

    /// <summary>Null for an unknown table.</summary>
    public static Type? Of(string table) => Config.GetValueOrDefault(table) ?? Cms.GetValueOrDefault(table) ?? Local.GetValueOrDefault(table);
}
