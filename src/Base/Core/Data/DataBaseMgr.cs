namespace QuietPieces.Base.Core;

/// <summary>Base of data managers that tell their listeners when something changed. Listeners may come and go while they are told.</summary>
public abstract class DataBaseMgr<T> : Singleton<T> where T : DataBaseMgr<T>, new()
{
    private readonly List<Action> WithoutDataHandlerList = [];

    public void AddDataChangeHandler(Action action)
    {
        if (!WithoutDataHandlerList.Contains(action)) WithoutDataHandlerList.Add(action);
    }

    public void RemoveDataChangeHandler(Action action) => WithoutDataHandlerList.Remove(action);

    public void NotifyDataChanged()
    {
        foreach (var handler in WithoutDataHandlerList.ToArray()) handler();
    }
}

/// <summary>The same for managers that hand over what changed.</summary>
public abstract class DataBaseMgr<T, TData> : Singleton<T> where T : DataBaseMgr<T, TData>, new()
{
    private readonly List<Action<TData>> HandlerList = [];

    public void AddDataChangeHandler(Action<TData> action)
    {
        if (!HandlerList.Contains(action)) HandlerList.Add(action);
    }

    public void RemoveDataChangeHandler(Action<TData> action) => HandlerList.Remove(action);

    public void NotifyDataChanged(TData data)
    {
        foreach (var handler in HandlerList.ToArray()) handler(data);
    }
}
