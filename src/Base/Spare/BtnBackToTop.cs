namespace QuietPieces.Base.Spare;

/// <summary>The button back to the top of a list of equal rows. Its moving part is the child "ImageShadow".</summary>
public sealed class BtnBackToTop : Component
{
    private const float Shown = 55;
    private const float Hidden = 20;
    private bool? _isShown;

    public void Show(bool active)
    {
        if (active == _isShown || Owner.Find("ImageShadow") is not { } back) return;
        _isShown = active;
        BackToTop.Show(back.Transform, back.Transform.GetOrAddComponent<CanvasGroup>(), active, active ? Shown : Hidden);
    }

    protected override void OnDisable() => Show(false);
}
