namespace QuietPieces.Story;

/// <summary>The way out of a scene. It does one thing at a time.</summary>
public sealed class BackButton : Component
{
    [Setting] public MgrInput button = null!;

    public void SetBtnClickListener(Action action) => button.onClick = _ => action();
}
