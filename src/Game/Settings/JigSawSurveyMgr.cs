namespace QuietPieces.Game.Settings;

/// <summary>Asks once how the puzzles are liked. Off: the way goes on at once.</summary>
public sealed class JigSawSurveyMgr : Singleton<JigSawSurveyMgr>
{
    public void InitData() { }

    /// <summary>True when the survey came up.</summary>
    public bool ShowJigsawSurvey(bool isFinished, Action? endCallback)
    {
        endCallback?.Invoke();
        return false;
    }
}
