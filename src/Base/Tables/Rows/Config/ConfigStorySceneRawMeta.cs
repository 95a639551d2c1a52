using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_story_scene: a place that the story repairs.</summary>
public sealed class ConfigStorySceneRawMeta : IPrimaryKey
{
    [JsonPropertyName("id"), Unique] public int Id { get; set; }

    [JsonPropertyName("title")] public int Title { get; set; }

    [JsonPropertyName("button")] public int Button { get; set; }

    [JsonPropertyName("order")] public int Order { get; set; }

    /// <summary>The digits behind its last "v" are the version of its files.</summary>
    [JsonPropertyName("scene_resource_url")] public string SceneResourceUrl { get; set; } = "";

    [JsonPropertyName("scene_icon")] public string SceneIcon { get; set; } = "";

    [JsonPropertyName("scene_ongoing_pic")] public string SceneOngoingPic { get; set; } = "";

    [JsonPropertyName("scene_complete_pic")] public string SceneCompletePic { get; set; } = "";

    [JsonPropertyName("scene_complete_des")] public int SceneCompleteDes { get; set; }

    /// <summary>Open from the level behind this one.</summary>
    [JsonPropertyName("level")] public int Level { get; set; }

    [JsonPropertyName("complete_reward")] public string SceneCompleteRewardId { get; set; } = "";

    [JsonPropertyName("home_bg")] public string HomeBg { get; set; } = "";

    [JsonPropertyName("game_bg")] public string GameBg { get; set; } = "";

    [JsonPropertyName("scene_enter_script")] public int SceneEnterScript { get; set; }

    [JsonPropertyName("scene_complete_script")] public int SceneCompleteScript { get; set; }

    [JsonPropertyName("scene_replay_script")] public int SceneRePlayScript { get; set; }

    [JsonPropertyName("scene_title")] public int SceneTitle { get; set; }

    /// <summary>Cards show a wide part of the scene: from so many pixels below its upper edge.</summary>
    [JsonPropertyName("card_top")] public int CardTop { get; set; }

    /// <summary>The colour that broken things are multiplied by until the clean-up. Without one they keep their own.</summary>
    [JsonPropertyName("overcast")] public string Overcast { get; set; } = "";

    public object GetKey() => Id;
}
