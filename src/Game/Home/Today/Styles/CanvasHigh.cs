namespace QuietPieces.Game.Home;

/// <summary>As high as the canvas, whatever becomes of the window and of the parent.</summary>
public sealed class CanvasHigh : Component
{
    protected override void OnEnable()
    {
        Screen.WindowChanged += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.WindowChanged -= Fit;

    private void Fit() => Transform.SizeDelta = Transform.SizeDelta with { Y = _Global.CanvasHeight };
}
