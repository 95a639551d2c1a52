namespace QuietPieces.Base.Ui;

/// <summary>As wide as the window, in the middle of the canvas. For a picture across everything, and what lies over it.</summary>
public sealed class WindowWide : Component
{
    protected override void OnEnable()
    {
        Screen.WindowChanged += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.WindowChanged -= Fit;

    private void Fit() => Transform.SetSizeDeltaX(Screen.Window.Width - (Transform.AnchorMax.X - Transform.AnchorMin.X) * Screen.Width);
}
