namespace QuietPieces.Game.Surveys;

/// <summary>Kept for each survey.</summary>
public enum UserSurveyStatus
{
    /// <summary>Never fetched, or in another language.</summary>
    Unknown,
    LoadingData,
    LoadDataFail,
    FinishLoadData,
    BasicQuestionFinish,

    /// <summary>For good, and in every language.</summary>
    FlexibleQuestionFinish,
}

public enum SurveyType
{
    /// <summary>From the feed or a link.</summary>
    Other,

    /// <summary>About the puzzles, when one is left.</summary>
    Jigsaw,
}

/// <summary>The survey to open. Its number is also the name of its file.</summary>
public sealed record SurveyDataModel(string SurveyNum, SurveyType SurveyType);
