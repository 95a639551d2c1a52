namespace QuietPieces.Story;

/// <summary>The seam behind one field of the progress bar.</summary>
public class ActionProgressNode : Component
{
    /// <summary>Behind the last field the bar itself ends.</summary>
    public virtual void Init(int number, bool isLast) => Owner.Active = !isLast;

    public virtual Sequence Done() => new();

    public virtual void ForceDone() { }
}

/// <summary>A node that stays at the bar's end.</summary>
public class ActionProgressFinalNode : ActionProgressNode
{
    public override void Init(int number, bool isLast) { }

    public override Sequence Done() => base.Done();

    public override void ForceDone() { }

    public RectTransform? GetPropIconRect() => null;
}
