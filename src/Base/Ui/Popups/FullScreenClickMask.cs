namespace QuietPieces.Base.Ui;

/// <summary>Swallows every click while something must not be disturbed.</summary>
public sealed class FullScreenClickMask : MonoSingleton<FullScreenClickMask>
{
    /// <summary>Nothing that it protects takes half as long. Whoever fails to lift it doesn't lock the player out.</summary>
    private const float Longest = 6;
    private SceneObject? _mask;
    private Routine? _end;

    public void Show()
    {
        if (_mask == null) return;
        if (_mask.Active)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "FullScreenClickMask Show Error", FatalLevel.Normal);
            return;
        }

        _mask.Active = true;
        _end = Later.After(Longest, Hide);
    }

    public void Hide()
    {
        _end?.Stop();
        if (_mask != null) _mask.Active = false;
    }

    protected override void OnCreate()
    {
        // The mask is as large as this.
        Owner.Stretch();
        _mask = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>("FullScreenClickMask"), Owner);
        Hide();
    }

    [Asset("FullScreenClickMask")]
    private static SceneObject Template() => new SceneObject("FullScreenClickMask").Stretch()
        .With<Canvas>(static c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", 1000)).With<Raycaster>().With<Empty4Raycast>(static e => e.Bleeds = true);
}
