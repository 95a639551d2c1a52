namespace QuietPieces.Base.Core;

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
    private readonly Subscribers<IShareEventListener> _listeners = new();
    private readonly Subscribers<Action> _actions = new();

    public virtual string Name { get; set; } = "";

    /// <summary>An event of its owner's, outside the registry.</summary>
    public static T Build<T>(string tag) where T : INameable, new() => new() { Name = tag };

    public static ShareEvent BuildEvent(string tag) => Build<ShareEvent>(tag);

    public static ShareEvent<T> BuildEvent<T>(string tag) => Build<ShareEvent<T>>(tag);

    public static ShareVariable<T> BuildVariable<T>(string tag) => Build<ShareVariable<T>>(tag);

    public virtual bool Subscribe(IShareEventListener listener) => _listeners.Add(listener);

    public virtual bool UnSubscribe(IShareEventListener listener) => _listeners.Remove(listener);

    public virtual bool Subscribe(Action action) => _actions.Add(action);

    public virtual bool UnSubscribe(Action action) => _actions.Remove(action);

    /// <summary>With a predicate, only those subscribers are called that it lets pass.</summary>
    public virtual void Raise(Func<object, bool>? predicate = null)
    {
        if (_actions.Count > 0) Call<Action, int, CallAction>(_actions, predicate, 0);
        if (_listeners.Count > 0) Call<IShareEventListener, int, CallListener>(_listeners, predicate, 0);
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

    /// <summary>Who comes meanwhile is called the next time, who goes isn't called any more.</summary>
    protected void Call<TSubscriber, TData, TCall>(Subscribers<TSubscriber> subscribers, Func<object, bool>? predicate, TData data)
        where TSubscriber : class
        where TCall : struct, ICall<TSubscriber, TData>
    {
        int at = subscribers.Count;
        subscribers.BeginWalk();
        while (at > 0)
        {
            try
            {
                // One guard for all of them, entered anew only behind one that threw. What it can see lies in memory, so the loop counts by itself.
                for (int i = at - 1; i >= 0; i--)
                {
                    at = i;
                    if (subscribers[i] is { } subscriber && (predicate is null || predicate(subscriber))) default(TCall).Invoke(subscriber, data);
                }
            }
            catch (Exception e)
            {
                if (subscribers[at] is { } failed) subscribers.Remove(failed);
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Event, $"Invoke event {Name} failed", e, null, FatalLevel.Normal);
            }
        }

        subscribers.EndWalk();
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
    private readonly Subscribers<Action<T>> _actions = new();

    public virtual bool Subscribe(Action<T> action) => _actions.Add(action);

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
