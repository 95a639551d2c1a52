namespace QuietPieces.Base.Ui;

/// <summary>
/// One item on a long list, used again for others of its kind. Its template hangs on the beginning of the content, by its own beginning:
/// at the top in a list that scrolls down, at the left in one that scrolls to the right.
/// </summary>
public abstract class ViewHolder : Component
{
    private CanvasGroup? _canvasGroup;
    private Routine? _hideCoroutine;

    /// <summary>The item that it shows; -1 before the first.</summary>
    public int Position { get; set; } = -1;

    public int ViewType { get; set; } = -1;

    /// <summary>Where it stood when it was last filled.</summary>
    public virtual Vector2 LayoutLocalPos { get; set; }

    public virtual Vector2 LocalPosition
    {
        get => Transform.LocalPosition;
        set => Transform.LocalPosition = value;
    }

    public CanvasGroup CanvasGroup
    {
        get => _canvasGroup != null ? _canvasGroup : _canvasGroup = Transform.GetOrAddComponent<CanvasGroup>();
        set => _canvasGroup = value;
    }

    /// <summary>It leaves the pool.</summary>
    public virtual void OnRent()
    {
        StopHideViewCoroutine();
        SetCanvasGroupAlpha(1);
        Owner.Active = true;
        if (Owner.Get<Raycaster>() is { } caster) caster.Enabled = true;
        Transform.LocalScale = Vector2.One;
    }

    /// <summary>It is in the pool: time to stop whatever it does.</summary>
    public virtual void DeActivate() { }

    /// <summary>Its length on the list with this data. Asked for every item above the window, so it must be cheap.</summary>
    public abstract float GetSize(object? meta);

    /// <summary>True for kinds that cost something while they are hidden: they are switched off as soon as they leave the window.</summary>
    public virtual bool ShouldDisable() => false;

    public virtual void OnCacheIn() { }

    public virtual void OnCacheOut() { }

    public void BindIndex(float pos, bool isHorizontal, int index)
    {
        StopHideViewCoroutine();
        SetCanvasGroupAlpha(1);
        // By its beginning, wherever its pivot is: what is pressed shrinks towards its middle, and may be filled anew meanwhile.
        var (place, rect) = (Transform.AnchoredPosition, Transform.Rect);
        Transform.AnchoredPosition = isHorizontal ? place with { X = pos - rect.X } : place with { Y = pos - rect.Top };
        LayoutLocalPos = Transform.LocalPosition;
        Position = index;
    }

    public void SetCanvasGroupAlpha(float alpha) => (CanvasGroup.Alpha, CanvasGroup.TakesTouches) = (alpha, alpha > 0);

    /// <summary>Gone from sight at once, switched off a frame later: until then it may be wanted again.</summary>
    public void HideView() => _hideCoroutine = this.StartRoutine(HideViewCoroutine());

    public void StopHideViewCoroutine()
    {
        _hideCoroutine?.Stop();
        _hideCoroutine = null;
    }

    private IEnumerator<Wait?> HideViewCoroutine()
    {
        SetCanvasGroupAlpha(0);
        yield return null;
        _hideCoroutine = null;
        Owner.Active = false;
    }
}
