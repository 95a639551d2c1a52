namespace QuietPieces.Story;

/// <summary>Behind the card of a whole place: its light, or in a wide window the place itself, which goes on to both sides of the card.</summary>
public sealed class FinishGround : Component
{
    private const float Veil = 0.45f, OverLight = 0.8f;
    [Setting] public Image light = null!;
    [Setting] public Image ground = null!;

    private static SceneView? Place => DataManager.Instance.CurrentSceneView as SceneView;

    protected override void OnEnable()
    {
        Screen.WindowChanged += Fit;
        Fit();
        // Nothing is left to do here.
        Place?.uiAniControl.DisAppearAllIcon(true);
    }

    protected override void OnDisable() => Screen.WindowChanged -= Fit;

    private void Fit()
    {
        bool isWide = Place is not null && Screen.Window.Width > 2 * Screen.Width;
        light.Enabled = !isWide;
        ground.SetAlpha(isWide ? Veil : OverLight);
    }
}
