namespace QuietPieces.Base.Ui;

/// <summary>Swallows every click while something must not be disturbed.</summary>
public sealed class FullScreenClickMask : MonoSingleton<FullScreenClickMask>
{
    private SceneObject? _mask;

    public void Show()
    {
        if (_mask is { Active: true }) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "FullScreenClickMask Show Error", FatalLevel.Normal);
        else if (_mask != null) _mask.Active = true;
    }

    public void Hide()
    {
        if (_mask != null) _mask.Active = false;
    }

    protected override void OnCreate()
    {
        _mask = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>("FullScreenClickMask"), Owner);
        Hide();
    }

    [Asset("FullScreenClickMask")]
    private static SceneObject Template() => new SceneObject("FullScreenClickMask").Stretch()
        .With<Canvas>(static c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", 1000)).With<Raycaster>().With<Empty4Raycast>(static e => e.Bleeds = true);
}
