namespace QuietPieces.Story;

/// <summary>
/// The one door between the story and the game that it runs in. The game fills it at its start; the story asks at the moment of use.
/// </summary>
public static class MainStoryRepository
{
    public const string RESCUEGAME_SP_PREFIX = "rescue_game_sp_";

    static MainStoryRepository() => Statics.OnReset(Reset);

    /// <summary>The opening film of the current scene is still to come.</summary>
    public static bool IsRgSceneNeedShowVideo { get; set; }

    public static IConfigProvider ConfigProvider { get; set; } = null!;

    public static IPrefsApi PrefsApi { get; set; } = null!;

    public static IEventApi EventApi { get; set; } = null!;

    public static IDataBaseApi DataBaseApi { get; set; } = null!;

    public static ICoreProvider CoreProvider { get; set; } = null!;

    public static ILogger Logger { get; set; } = null!;

    public static IMainSceneBinder SceneBinder { get; set; } = new DefaultMainSceneBinder();

    /// <summary>Null where the game has no reward for a finished scene.</summary>
    public static SceneFinishRewardAction? SceneFinishRewardAction { get; set; }

    /// <summary>Null where things are repaired without a puzzle.</summary>
    public static ItemFixGame? ItemFixGame { get; set; }

    public static StorySkin? Skins { get; set; }

    /// <summary>Whether the overlay covers the way back to the home.</summary>
    public static bool IsRGBackHomeShowSceneSwitch { get; set; }

    public static bool IsRGShowVideoOpen() => Switch("story_video_switch", true);

    public static bool IsShowDialog() => Switch("story_script_switch", false);

    public static bool StorySceneSwitch() => Switch("story_scene_switch", true);

    public static bool StoryScenePop() => Switch("story_scene_poster_switch", true);

    public static bool StorySceneCoreplaySwitch() => Switch("story_scene_coreplay_switch", true);

    public static bool IsStoryHaveFinishReward() => Switch("story_complete_reward_switch", true);

    public static string GetSpKey(int itemId) => RESCUEGAME_SP_PREFIX + itemId.ToString(System.Globalization.CultureInfo.InvariantCulture);

    public static bool CheckSceneItemFinished(int itemId) => PrefsApi.GetInt(GetSpKey(itemId), 0) != 0;

    public static IReadOnlyDictionary<string, string>? GetStreamFiles() => CoreProvider.StreamFiles();

    private static bool Switch(string key, bool otherwise) => ConfigProvider.ClientGameConfigBoolValue(key, otherwise);

    private static void Reset()
    {
        IsRgSceneNeedShowVideo = IsRGBackHomeShowSceneSwitch = false;
        (ConfigProvider, PrefsApi, EventApi) = (null!, null!, null!);
        (DataBaseApi, CoreProvider, Logger) = (null!, null!, null!);
        SceneBinder = new DefaultMainSceneBinder();
        (SceneFinishRewardAction, ItemFixGame, Skins) = (null, null, null);
    }
}

/// <summary>What the game does for a player who has repaired a whole scene.</summary>
public sealed class SceneFinishRewardAction
{
    public Action<Vector2>? PlaySceneFinishRewardPage;
    public Sprite? IconRewardBoxSprite;
}

/// <summary>Pictures with which a game may dress the scene page.</summary>
public sealed class StorySkin
{
    public SkinScene? MainScene { get; set; }
}

public sealed record SkinScene(
    Sprite? iconPicDone, Sprite? iconMiniGameBroom, Sprite? iconStoryBoxMini, Sprite? imgProgressBg1, Sprite? imgProgressSlot,
    Sprite? imgProgressFill, Sprite? iconStoryStar, Sprite? backBtnBg, Sprite? handFinger, Sprite? handPalm);
