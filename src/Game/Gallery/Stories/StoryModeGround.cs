namespace QuietPieces.Game.Gallery;

/// <summary>A dark page's colour, as large as the window: so it leaves and comes back with its page, and no light strip stays beside it.</summary>
public sealed class StoryModeGround : Component
{
    protected override void OnEnable()
    {
        Screen.WindowChanged += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.WindowChanged -= Fit;

    private void Fit()
    {
        var window = Screen.Window;
        Transform.Owner.Stretch(new Edges(window.X, window.Y, Screen.Width - window.Right, Screen.Height - window.Top));
    }
}
