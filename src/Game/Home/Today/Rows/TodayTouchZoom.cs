namespace QuietPieces.Game.Home;

/// <summary>What is pressed gives way a little. A press that is over at once moves nothing.</summary>
public sealed class TodayTouchZoom : Component
{
    private const float Waits = 0.05f;
    [Setting] public float scaleValue = 0.95f;
    [Setting] public float duration = 0.28f;

    /// <summary>Even a quick click dips.</summary>
    [Setting] public bool addClickAni;

    /// <summary>They give way with it.</summary>
    [Setting] public List<RectTransform> extraList = [];
    private readonly List<(RectTransform Target, Vector2 Scale, Vector2 Pivot)> _touchZoomDataList = [];

    public void ShowZoom(bool down)
    {
        ClearTweenerCore();
        foreach (var (target, scale, pivot) in _touchZoomDataList)
        {
            if (down) Shrink(target, duration).Delay(Waits);
            else GrowBack(target, scale, pivot);
        }
    }

    public void ClickZoom()
    {
        var (own, whole, _) = _touchZoomDataList[0];
        if (own.LocalScale.X <= whole.X * scaleValue) return;
        float part = (own.LocalScale.X / whole.X - scaleValue) / (1 - scaleValue);
        ClearTweenerCore();
        foreach (var (target, scale, pivot) in _touchZoomDataList) Shrink(target, duration * part).OnComplete(() => GrowBack(target, scale, pivot));
    }

    protected override void OnFirstFrame()
    {
        foreach (var target in extraList.Prepend(Transform)) _touchZoomDataList.Add((target, target.LocalScale, target.Pivot));
        var input = MgrInput.Get(Owner);
        input.onDown += _ => ShowZoom(true);
        input.onUp += _ => ShowZoom(false);
        if (addClickAni) input.onClick += _ => ClickZoom();
    }

    protected override void OnDisable()
    {
        ClearTweenerCore();
        foreach (var (target, scale, _) in _touchZoomDataList) target.LocalScale = scale;
    }

    private void ClearTweenerCore() => Tween.Kill(this);

    private Tween Shrink(RectTransform target, float seconds)
    {
        QelUtils.SetPivotAndPos(target, new Vector2(0.5f));
        return target.ScaleTo(target.LocalScale * scaleValue, seconds).Ease(Ease.OutCubic).BindTo(this);
    }

    private void GrowBack(RectTransform target, Vector2 scale, Vector2 pivot) =>
        target.ScaleTo(scale, duration).Ease(Ease.OutCubic).BindTo(this).OnComplete(() => QelUtils.SetPivotAndPos(target, pivot));
}
