using System.Text.Json.Serialization;

namespace QuietPieces.Base.Tables;

/// <summary>The survey's file: one survey for each language.</summary>
public sealed class UserSurveyRootModel
{
    [JsonPropertyName("survey_set")] public List<UserSurveyModel> SurveySet { get; set; } = [];
}

public sealed class UserSurveyModel
{
    /// <summary>"default" serves all languages without one of their own.</summary>
    [JsonPropertyName("language")] public string Language { get; set; } = "";

    [JsonPropertyName("content")] public UserSurveyContent? Content { get; set; }
}

public sealed class UserSurveyContent
{
    [JsonPropertyName("survey_number")] public int SurveyNumber { get; set; }

    [JsonPropertyName("reward_count")] public int RewardCount { get; set; }

    [JsonPropertyName("question_list")] public List<UserSurveyQuestionMeta> QuestionList { get; set; } = [];
}

public sealed class UserSurveyQuestionMeta
{
    [JsonPropertyName("question_title")] public string QuestionTitle { get; set; } = "";

    [JsonPropertyName("question_id")] public int QuestionId { get; set; }

    /// <summary>"single", "image_single", "attach_image_single", "text_multiple" or "attach_image_multiple".</summary>
    [JsonPropertyName("question_type")] public string QuestionType { get; set; } = "";

    /// <summary>"random" and "random_order" shuffle the answers.</summary>
    [JsonPropertyName("answer_sort")] public string AnswerSort { get; set; } = "";

    /// <summary>Each holds one answer: its key, and its text or picture.</summary>
    [JsonPropertyName("answer_list")] public List<Dictionary<string, string>> AnswerList { get; set; } = [];

    [JsonPropertyName("attach_image")] public string AttachImage { get; set; } = "";

    [JsonPropertyName("option_count")] public int OptionCount { get; set; }

    /// <summary>-1 before the player chose.</summary>
    [JsonIgnore] public int SelectedIndex { get; set; } = -1;

    [JsonIgnore] public string SurveyNumber { get; set; } = "";

    [JsonIgnore] public bool IsBasic { get; set; }
}
