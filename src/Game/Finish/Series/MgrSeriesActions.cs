namespace QuietPieces.Game.Finish;

public enum SeriesActionType
{
    PimAdTrackingRequester = 0,
    JigSawSurveyAlert = 1,
    NextGameAlert = 2,
    DeepLinkAlert = 4,
    PreDownloadGuideAlert = 5,
    JigsawReferralAlert = 6,
}

/// <summary>Something that may be shown after a puzzle. It calls back when it is over, or at once when it shows nothing.</summary>
public sealed record ActionModel(SeriesActionType SeriesActionType, Func<bool> NeedToDo, Action<Action> Do);

/// <summary>One after another, never two at once.</summary>
public sealed class MgrSeriesActions : Singleton<MgrSeriesActions>
{
    private const int Domain = 2700;
    private readonly Queue<ActionModel> _queue = [];
    private ActionModel? _actionModel;

    /// <summary>Something is shown, and the next one waits.</summary>
    public bool IsBusy => _actionModel is not null;

    public void Enqueue(IEnumerable<ActionModel> actions)
    {
        foreach (var action in actions) _queue.Enqueue(action);
    }

    public void Run()
    {
        if (_actionModel is null) CheckQueue();
    }

    public void CheckQueue()
    {
        while (_queue.Count > 0)
        {
            if (_actionModel is { } current)
            {
                QelLog.LogFatal(Domain, "doing action", new() { ["name"] = current.SeriesActionType.ToString() }, FatalLevel.Normal);
                return;
            }

            var next = _actionModel = _queue.Dequeue();
            if (!IsDue(next))
            {
                _actionModel = null;
                continue;
            }

            bool over = false;
            void End()
            {
                // Each action ends itself once, and no other.
                if (over) return;
                over = true;
                _actionModel = null;
                CheckQueue();
            }

            try
            {
                next.Do(End);
            }
            catch (Exception e)
            {
                End();
                QelLog.LogFatal(Domain, "do action fail", e, null, FatalLevel.Normal);
            }

            return;
        }
    }

    private static bool IsDue(ActionModel action)
    {
        try
        {
            return action.NeedToDo();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(Domain, "The callback to obtain the condition failed", e, null, FatalLevel.Normal);
            return false;
        }
    }
}

/// <summary>What comes after the pages of a finished picture.</summary>
public static class PictureFinishSeriesAction
{
    private static readonly ActionModel[] AfterContinue =
    [
        new(SeriesActionType.PimAdTrackingRequester, static () => true, static end =>
            PimAdTrackingRequester.RequestWhenNeededWithOpportunity(PimAdTrackingRequesterRequestOpportunity.CompletePage, end)),
    ];

    private static readonly ActionModel[] AfterPage =
    [
        new(SeriesActionType.DeepLinkAlert, static () => true, static end => DeepLinkManager.ShowDeepLinkIfNeeded(PopupOccasion.PictureExit, end)),
        new(SeriesActionType.PreDownloadGuideAlert, static () => true, static end => PreDownloadGuideAlert.PushGuideAlert(PreDownloadGuideAlertSource.PictureExit, end)),
    ];

    private static bool _isPageOver;

    static PictureFinishSeriesAction() => Statics.OnReset(static () => _isPageOver = false);

    public static void OnClickContinue(PaintInfoBase paintInfo) => Start(AfterContinue);

    /// <summary>What follows the page waits for its turn among the pictures.</summary>
    public static void OnDidDisappear(PaintInfoBase paintInfo) => _isPageOver = true;

    /// <summary>The first that has something to show. The others wait for the next return.</summary>
    public static bool SpeakAfterPage()
    {
        if (!_isPageOver) return false;
        foreach (var action in AfterPage)
        {
            Start(action);
            if (MgrSeriesActions.Instance.IsBusy) return true;
        }

        return _isPageOver = false;
    }

    private static void Start(params ActionModel[] actions)
    {
        MgrSeriesActions.Instance.Enqueue(actions);
        MgrSeriesActions.Instance.Run();
    }
}
