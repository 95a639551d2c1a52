namespace QuietPieces.Base.Ui;

/// <summary>What an item of a selector stands for.</summary>
public class ScrollSelectorModel;

/// <summary>One item on a selector.</summary>
public abstract class ScrollSelectorView : Component
{
    /// <summary>Its size on the strip.</summary>
    [Setting] public Vector2 selectSize = new(200);

    public ScrollSelectorControl Control { get; private set; } = null!;

    /// <summary>Along the strip, from the first item.</summary>
    public float Location { get; private set; }

    public bool IsSelected { get; private set; }

    public void Init(ScrollSelectorControl control) => Control = control;

    public void SetLocation(float location)
    {
        Location = location;
        Transform.AnchoredPosition = ToAnchoredPos(location);
    }

    public Vector2 ToAnchoredPos(float pos) => Control.direct == ScrollDirect.Horizontal ? new Vector2(pos, 0) : new Vector2(0, -pos);

    /// <summary>The focus says how near it is to the middle, as the selector's curve has it.</summary>
    public virtual void Refresh(float focus) { }

    public virtual void OnSelectChange(bool isSelect) => IsSelected = isSelect;

    public virtual Vector2 Size() => selectSize;

    public virtual void Clear() => Owner.Destroy();

    protected override void OnFirstFrame() => Transform.SizeDelta = selectSize;
}

public abstract class ScrollSelectorView<T> : ScrollSelectorView where T : ScrollSelectorModel
{
    public virtual void BindModel(T mode) { }
}
