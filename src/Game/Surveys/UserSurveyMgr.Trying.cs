namespace QuietPieces.Game.Surveys;

public sealed partial class UserSurveyMgr
{
    /// <summary>For trying a survey: what the player has answered, and what is still to be asked, counts again when the result is called.</summary>
    internal Action Remember(params string[] surveys)
    {
        var (address, pictures) = (_surveyDownloadBaseUrl, _surveyImageUrl);
        Dictionary<string, UserSurveyStatus> statuses = new(_currentSurveyStatuses);
        string[] numbers = [StatusKey + BasicSurvey, .. surveys.SelectMany(static survey => new[] { StatusKey + survey, UISlideUserSurveyDone.ClaimedKey + survey })],
            texts = [AnswersKey, LanguageKey];
        int?[] values = [.. numbers.Select(static key => QelPreferences.HasKey(key) ? QelPreferences.GetInt(key) : (int?)null)];
        string?[] words = [.. texts.Select(static key => QelPreferences.HasKey(key) ? QelPreferences.GetString(key) : null)];
        return () =>
        {
            for (int i = 0; i < numbers.Length; i++)
            {
                if (values[i] is { } value) QelPreferences.SetInt(numbers[i], value);
                else QelPreferences.DeleteKey(numbers[i]);
            }

            for (int i = 0; i < texts.Length; i++)
            {
                if (words[i] is { } word) QelPreferences.SetString(texts[i], word);
                else QelPreferences.DeleteKey(texts[i]);
            }

            _currentSurveyStatuses.Clear();
            foreach (var (survey, status) in statuses) _currentSurveyStatuses[survey] = status;
            _cachedDict.Clear();
            _tempBasicAnswerDict.Clear();
            _basicAnswerDict = null;
            Init(address, pictures);
        };
    }
}
