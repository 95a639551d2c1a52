namespace QuietPieces.Game.Props;

/// <summary>A golden disc with a bulb, and a badge that says how many hints there are.</summary>
public abstract class BulbView : Component
{
    [Setting] public RectTransform tapFixBack = null!;
    [Setting] public RectTransform foreground = null!;
    [Setting] public RectTransform prop = null!;
    [Setting] public SceneObject textBack = null!;
    [Setting] public Image front = null!;
    private protected PropScrollTextView scrollTextView = null!;

    protected void CreateCount(PropViewBuilder builder)
    {
        var template = StaticResourceLoader.Load<SceneObject>("Prefab/Prop/PropScrollTextView");
        scrollTextView = CanvasController.InstantiateGameObject(template, textBack)!.Part<PropScrollTextView>();
        var theme = ThemeUtil.GetControlColor();
        // The story's badge is white: its figure takes the colour that the badge has elsewhere.
        scrollTextView.Init(builder.UseThemeColor ? builder : builder with { TextColor = theme }, front);
        front.Color = builder.UseThemeColor ? theme : Color.White;
    }

    private protected HintFlight Flight(AsyncAbortController abort, bool sparks, bool turns) => new()
    {
        Button = Owner, Bulb = foreground, Sparks = tapFixBack, Abort = abort, ShowsSparks = sparks, TakesTurns = turns,
    };
}
