namespace QuietPieces.Base.Ui;

public enum ScrollDirect
{
    Horizontal,
    Vertical,
}

public enum UpdateMode
{
    Drag,

    /// <summary>Thrown, and running on.</summary>
    Velocity,

    /// <summary>Gliding to the item where it will rest.</summary>
    Tween,
    Idle,
}

/// <summary>A strip of items that is dragged, thrown, clicked or turned by the wheel, and always rests with one item in its middle.</summary>
public abstract partial class ScrollSelectorControl : Component
{
    /// <summary>From the nearness to the middle (1 there, 0 half a strip away) to what the items hear.</summary>
    [Setting] public Curve? focusCurve;
    [Setting] public SceneObject template = null!;

    /// <summary>Holds the items, and moves.</summary>
    [Setting] public RectTransform content = null!;
    [Setting] public ScrollDirect direct;

    /// <summary>Seconds of the glide.</summary>
    [Setting] public float tweenTime = 0.33f;
    private Tween? _locationTween;
    private UpdateMode _mode = UpdateMode.Idle;
    private float _position;
    private bool _isViewDirty;

    public int TargetIndex { get; protected set; } = -1;

    /// <summary>Tell of a target again, even if it is the same.</summary>
    public bool SkipTargetCheck { get; set; }

    public float ContentMin { get; protected set; }

    public float ContentMax { get; protected set; }

    public List<ScrollSelectorView> Views { get; } = [];

    /// <summary>The place in the middle is a whole number, so texts stay sharp.</summary>
    private int PositionInt => (int)MathF.Floor(_position);

    public void SetLocation(float pos)
    {
        _position = Math.Clamp(pos, ContentMin, MathF.Max(ContentMin, ContentMax));
        _isViewDirty = true;
        for (int i = 0; i < Views.Count; i++)
        {
            float from = PositionInt - Views[i].Location, half = Along(Views[i].Size()) / 2;
            if (from < -half || from >= half) continue;
            SetTarget(i);
            return;
        }
    }

    public void SetTarget(int index)
    {
        if (index < 0 || (index == TargetIndex && !SkipTargetCheck)) return;
        if (TargetIndex >= 0 && TargetIndex < Views.Count) Views[TargetIndex].OnSelectChange(false);
        TargetIndex = index;
        OnTargetIndexChange(index);
        if (index < Views.Count) Views[index].OnSelectChange(true);
    }

    /// <summary>Glides there.</summary>
    public void TweenTarget(int target)
    {
        if (target < 0 || target >= Views.Count) return;
        ChangeUpdateMode(UpdateMode.Tween);
        _goal = target;
        _locationTween = Tween.To(() => _position, SetLocation, Views[target].Location, tweenTime).BindTo(this).OnComplete(() =>
        {
            _locationTween = null;
            ChangeUpdateMode(UpdateMode.Idle);
        });
    }

    public void ChangeUpdateMode(UpdateMode mode)
    {
        _mode = mode;
        _locationTween?.Kill();
        _locationTween = null;
        if (mode != UpdateMode.Velocity) _velocityMag = 0;
    }

    /// <summary>Each item that passes slows a throw down.</summary>
    protected virtual void OnTargetIndexChange(int index)
    {
        if (_mode != UpdateMode.Velocity) return;
        _velocityMag -= deBcc.X;
        TryStop();
    }

    protected override void OnFrame()
    {
        if (!_isViewDirty) return;
        _isViewDirty = false;
        var place = content.AnchoredPosition;
        content.AnchoredPosition = direct == ScrollDirect.Horizontal ? place with { X = -PositionInt } : place with { Y = PositionInt };
        float length = MathF.Max(1, Along(Transform.Rect.Size));
        foreach (var view in Views)
        {
            float nearness = 1 - MathF.Abs((view.Location - _position) / length * 2);
            view.Refresh(focusCurve?.At(nearness) ?? nearness);
        }
    }

    protected float Along(Vector2 v) => direct == ScrollDirect.Horizontal ? v.X : v.Y;
}

/// <summary>A selector with one item for each model, which tells what was chosen.</summary>
public abstract class ScrollSelectorControl<T> : ScrollSelectorControl where T : ScrollSelectorModel
{
    /// <summary>Filled before the first frame, or followed by <see cref="RefreshView"/>.</summary>
    public List<T> Models { get; } = [];

    public ShareEvent<T> ETargetModelChange { get; } = ShareEvent.BuildEvent<T>("ScrollSelectorControl.Model");

    public virtual void RefreshView()
    {
        foreach (var old in Views) old.Clear();
        Views.Clear();
        float location = 0;
        foreach (var model in Models)
        {
            if (Views.Count > 0) location += Along(Views[^1].Size());
            var item = template.Clone(content.Owner);
            var view = item.Get<ScrollSelectorView<T>>()!;
            view.Init(this);
            view.BindModel(model);
            view.SetLocation(location);
            item.Active = true;
            Views.Add(view);
        }

        (ContentMin, ContentMax) = (0, location);
    }

    protected override void OnFirstFrame() => RefreshView();

    protected override void OnTargetIndexChange(int index)
    {
        base.OnTargetIndexChange(index);
        if (index < Models.Count) ETargetModelChange.Raise(Models[index]);
    }
}
