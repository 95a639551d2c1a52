namespace QuietPieces.Base.Feedback;

/// <summary>An object that lives in a pool. The pool itself never activates one: one that wants to be seen does so in its hooks.</summary>
public abstract class RecyclableMono : Component
{
    /// <summary>A new copy was made.</summary>
    public virtual void OnRecyclableCreate() { }

    /// <summary>A parked object was handed out.</summary>
    public virtual void OnRecyclableFetched() { }

    public virtual void OnRecyclableRecycled() { }

    public virtual void OnRecyclableDestroy() { }
}
