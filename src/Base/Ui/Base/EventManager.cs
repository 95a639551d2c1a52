namespace QuietPieces.Base.Ui;

/// <summary>Events by name, without data. Who listens, listens for good.</summary>
public sealed class EventManager : Singleton<EventManager>
{
    private readonly Dictionary<string, Action> _eventDictionary = [];

    public static EventManager Get => Instance;

    public void StartListening(string eventName, Action listener) => _eventDictionary[eventName] = _eventDictionary.GetValueOrDefault(eventName) + listener;

    public void TriggerEvent(string eventName) => _eventDictionary.GetValueOrDefault(eventName)?.Invoke();
}

/// <summary>
/// Turns keys into events: "back" is Escape, or the side button of the mouse; "enter" is Enter. Others move the page in front. While somebody types, they belong to the field.
/// </summary>
public sealed class EventProviderScript : Component
{
    protected override void OnFrame()
    {
        if ((Engine.Input.Down(Key.Escape) && !Engine.Input.Typing) || Engine.Input.Down(Key.MouseBack)) EventManager.Instance.TriggerEvent("back");
        if (Engine.Input.Typing) return;
        if (Engine.Input.Down(Key.Enter)) EventManager.Instance.TriggerEvent("enter");
        foreach (var key in PageScroll.Keys)
        {
            if (Engine.Input.Down(key)) MgrUI.instance.HandleScrollKey(key);
        }
    }
}
