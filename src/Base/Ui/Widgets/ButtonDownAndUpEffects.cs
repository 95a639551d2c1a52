namespace QuietPieces.Base.Ui;

/// <summary>Tells a page when its button is pressed and let go.</summary>
public sealed class ButtonDownAndUpEffects : Component, IPointerDown, IPointerUp
{
    public Action? PointerDown;
    public Action? PointerUp;

    public void OnPointerDown(PointerEvent e) => PointerDown?.Invoke();

    public void OnPointerUp(PointerEvent e) => PointerUp?.Invoke();
}
