namespace QuietPieces.Game.Core;

public interface INameable
{
    string Name { get; set; }
}

/// <summary>The listener-object alternative to a callback.</summary>
public interface IShareEventListener
{
    void OnEventRaise();
}

/// <summary>A named event. Subscribers are called from the last to the first; one that throws is removed and reported.</summary>
public class ShareEvent : INameable
{
    private readonly List<IShareEventListener> _listeners = [];
    private readonly List<Action> _actions = [];

    public virtual string Name { get; set; } = "";

    /// <summary>An event of its owner's, outside the registry.</summary>
    public static T Build<T>(string tag) where T : INameable, new() => new() { Name = tag };

    public static ShareEvent BuildEvent(string tag) => Build<ShareEvent>(tag);

    public static ShareEvent<T> BuildEvent<T>(string tag) => Build<ShareEvent<T>>(tag);

    public static ShareVariable<T> BuildVariable<T>(string tag) => Build<ShareVariable<T>>(tag);

    public virtual bool Subscribe(IShareEventListener listener) => Add(_listeners, listener);

    public virtual bool UnSubscribe(IShareEventListener listener) => _listeners.Remove(listener);

    public virtual bool Subscribe(Action action) => Add(_actions, action);

    public virtual bool UnSubscribe(Action action) => _actions.Remove(action);

    /// <summary>With a predicate, only those subscribers are called that it lets pass.</summary>
    public virtual void Raise(Func<object, bool>? predicate = null)
    {
        Call<Action, int, CallAction>(_actions, predicate, 0);
        Call<IShareEventListener, int, CallListener>(_listeners, predicate, 0);
    }

    /// <summary>For tools that know no types. Data of another type counts as none.</summary>
    public virtual void RaiseAny(object? data) => Raise();

    /// <summary>The type of its data; null for a plain event.</summary>
    public virtual Type? GetDataType() => null;

    public virtual void Clear()
    {
        _listeners.Clear();
        _actions.Clear();
    }

    protected static bool Add<TSubscriber>(List<TSubscriber> list, TSubscriber subscriber)
    {
        if (list.Contains(subscriber)) return false;
        list.Add(subscriber);
        return true;
    }

    /// <summary>Reads the list anew at every step, so subscribers may come and go meanwhile.</summary>
    protected void Call<TSubscriber, TData, TCall>(List<TSubscriber> list, Func<object, bool>? predicate, TData data)
        where TSubscriber : class
        where TCall : struct, ICall<TSubscriber, TData>
    {
        for (int i = list.Count - 1; i >= 0; i--)
        {
            TSubscriber? called = null;
            try
            {
                // One guard for all of them, entered anew only behind one that threw.
                // The handler reads i and called, which keeps them in memory; the loop counts in a register.
                for (int next = i; next >= 0; next--)
                {
                    i = next;
                    if (next >= list.Count) continue;
                    var subscriber = list[next];
                    called = subscriber;
                    if (predicate is null || predicate(subscriber)) default(TCall).Invoke(subscriber, data);
                }
            }
            catch (Exception e)
            {
                // It may have gone by itself before it threw; then nobody else must go for it.
                if (called is not null) list.Remove(called);
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Event, $"Invoke event {Name} failed", e, null, FatalLevel.Normal);
            }
        }
    }

    /// <summary>How a kind of subscriber is called. A type and no delegate, so that the call costs nothing of its own.</summary>
    protected interface ICall<TSubscriber, TData>
    {
        void Invoke(TSubscriber subscriber, TData data);
    }

    private readonly struct CallAction : ICall<Action, int>
    {
        public void Invoke(Action subscriber, int data) => subscriber();
    }

    private readonly struct CallListener : ICall<IShareEventListener, int>
    {
        public void Invoke(IShareEventListener subscriber, int data) => subscriber.OnEventRaise();
    }
}

/// <summary>An event with data. Parameterless subscribers are called first.</summary>
public class ShareEvent<T> : ShareEvent
{
    private readonly List<Action<T>> _actions = [];

    public virtual bool Subscribe(Action<T> action) => Add(_actions, action);

    public virtual bool UnSubscribe(Action<T> action) => _actions.Remove(action);

    public virtual void Raise(T data, Func<object, bool>? predicate = null)
    {
        Raise(predicate);
        Call<Action<T>, T, CallWithData>(_actions, predicate, data);
    }

    public override void RaiseAny(object? data) => Raise(data is T value ? value : default!);

    public override Type? GetDataType() => typeof(T);

    public override void Clear()
    {
        base.Clear();
        _actions.Clear();
    }

    private readonly struct CallWithData : ICall<Action<T>, T>
    {
        public void Invoke(Action<T> subscriber, T data) => subscriber(data);
    }
}

/// <summary>An event that holds a value and is raised, with the new one, just before it changes.</summary>
public class ShareVariable<T> : ShareEvent<T>
{
    private T _value = default!;

    public virtual T Value
    {
        get => _value;
        set
        {
            if (!IsValueDifferent(value)) return;
            Raise(value);
            _value = value;
        }
    }

    protected virtual bool IsValueDifferent(T other) => !EqualityComparer<T>.Default.Equals(_value, other);
}

/// <summary>Takes no notice of the last digits.</summary>
public sealed class FloatVariable : ShareVariable<float>
{
    private const float Smallest = 1e-5f;

    protected override bool IsValueDifferent(float other) => MathF.Abs(Value - other) > Smallest;
}
