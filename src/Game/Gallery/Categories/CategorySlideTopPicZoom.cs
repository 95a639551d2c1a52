namespace QuietPieces.Game.Gallery;

/// <summary>On the large picture of a page: it grows from its lower edge while the list below it is pulled down.</summary>
public sealed class CategorySlideTopPicZoom : Component
{
    private float _safeScaleRate = 1;

    public void OverTopMovingUp(float y) => Show(1 + Pulled(y) * (_safeScaleRate - 1));

    public void OverTopMovingDown(float y) => Show(_safeScaleRate + (1 - Pulled(y)) * (1 - _safeScaleRate));

    public void OverSafeTop(float y) => Show(_safeScaleRate);

    /// <summary>Measures the picture; call it when its height has changed.</summary>
    public void SetHeight(float height)
    {
        Transform.Pivot = new Vector2(0.5f, 0);
        _safeScaleRate = CategoryDetailSlideMgr.CalculateSafeImageOverTop(height);
    }

    protected override void OnEnable()
    {
        var mgr = CategoryDetailSlideMgr.Instance;
        mgr.AddMovingUpList(OverTopMovingUp);
        mgr.AddMovingDownList(OverTopMovingDown);
        mgr.AddOverSafeTopList(OverSafeTop);
    }

    protected override void OnFirstFrame() => SetHeight(Transform.Rect.Height);

    /// <summary>A page below another one keeps its picture, and hears nothing.</summary>
    protected override void OnDisable()
    {
        var mgr = CategoryDetailSlideMgr.Instance;
        mgr.RemoveMovingUpList(OverTopMovingUp);
        mgr.RemoveMovingDownList(OverTopMovingDown);
        mgr.RemoveOverSafeTopList(OverSafeTop);
    }

    private static float Pulled(float y) => Math.Clamp(-y / CategoryDetailSlideMgr.LongestPull, 0, 1);

    private void Show(float scale) => Transform.LocalScale = new Vector2(scale);
}
