namespace QuietPieces.Game.Surveys;

internal enum ChoiceResult
{
    /// <summary>Nothing changed.</summary>
    Same,
    Chosen,
    TakenBack,

    /// <summary>There are as many as the question takes.</summary>
    Full,
}

/// <summary>Which answers of a question are chosen, in the order of the clicks.</summary>
internal sealed class SurveyChoice(UserSurveyQuestionMeta question)
{
    private readonly List<int> _answers = [];

    public bool TakesSeveral => question.QuestionType is SurveyFiles.Several or SurveyFiles.SeveralBelowPicture;

    public int Count => _answers.Count;

    public List<string> Keys => [.. _answers.Select(i => question.AnswerList[i].Keys.First())];

    public bool Has(int index) => _answers.Contains(index);

    public ChoiceResult Click(int index)
    {
        if (Has(index))
        {
            if (!TakesSeveral) return ChoiceResult.Same;
            _answers.Remove(index);
            return ChoiceResult.TakenBack;
        }

        if (!TakesSeveral) _answers.Clear();
        else if (_answers.Count >= Math.Max(1, question.OptionCount)) return ChoiceResult.Full;
        _answers.Add(index);
        return ChoiceResult.Chosen;
    }
}
