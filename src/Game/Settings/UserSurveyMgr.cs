namespace QuietPieces.Game.Settings;

public enum UserSurveyStatus
{
    Unknown,
    LoadingData,
    LoadDataFail,
    FinishLoadData,
    BasicQuestionFinish,
    FlexibleQuestionFinish,
}

public enum SurveyType
{
    Other,
    Jigsaw,
}

/// <summary>The survey to open.</summary>
public sealed record SurveyDataModel(string SurveyNumber, SurveyType Type);

/// <summary>Questions to the player. Nobody is asked, and whoever waits for the end goes on at once.</summary>
public sealed class UserSurveyMgr : Singleton<UserSurveyMgr>
{
    private const string Unknown = "Unknown";

    public void Init() { }

    public UserSurveyStatus GetCurrentSurveyStatus(string surveyNumber) => UserSurveyStatus.Unknown;

    public string GetBasicUserPropertyByKey(string key) => Unknown;

    public void AddDataChangeListener(Action<string, UserSurveyStatus> listener) { }

    public void RemoveDataChangeListener(Action<string, UserSurveyStatus> listener) { }

    /// <summary>Null while they are unknown.</summary>
    public IReadOnlyList<string>? GetUnfinishedQuestionList(string surveyNumber) => null;

    public void EnterSurveyIfAvailable(SurveyDataModel model, Action? completeAction, Action? endCallback)
    {
        completeAction?.Invoke();
        endCallback?.Invoke();
    }
}
