namespace QuietPieces.Base.Tables;

public interface IActionHandler
{
    void HandleAction(ActionRequest actionRequest);
}

/// <summary>Tells everybody who wants to know what the player did or got. One who fails doesn't stop the others.</summary>
public sealed class ActionManager : Singleton<ActionManager>
{
    private const int Domain = 1002;
    private readonly HashSet<IActionHandler> _actionHandlers = [];

    public void RegisterHandler(IActionHandler handler) => _actionHandlers.Add(handler);

    public void HandleAction(ActionRequest actionRequest)
    {
        // A handler may bring another one.
        foreach (var handler in _actionHandlers.ToArray())
        {
            try
            {
                handler.HandleAction(actionRequest);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(Domain, "action handle error", e, null, FatalLevel.Normal);
            }
        }
    }
}

/// <summary>Something that the player did or got, with what belongs to it.</summary>
public sealed class ActionRequest
{
    private ActionRequest(string action, object[] requestParams) => (Action, RequestParams) = (action, requestParams);

    public string Action { get; }

    public object[] RequestParams { get; }

    public static ActionRequest NewRequest(UserActionType actionType, params object[] prams) => new(actionType.ToString(), prams);

    public void Send() => ActionManager.Instance.HandleAction(this);

    public override string ToString() => Action;
}
