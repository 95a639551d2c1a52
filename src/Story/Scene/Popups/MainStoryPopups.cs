namespace QuietPieces.Story;

/// <summary>The pop-ups that a scene brings along. They are reached by type, from anywhere in the story.</summary>
public sealed class MainStoryPopups : Component
{
    private const int LockGuideOrder = 60;
    private static readonly Dictionary<Type, PopupBase> PopupBases = [];

    [Setting] public PopupFullScreenCoverImage popupFullScreenCoverImage = null!;
    [Setting] public SceneDialogPopup sceneDialogPopup = null!;
    [Setting] public SceneFinishPopupWithLickButton sceneFinishPopupWithLickButton = null!;
    [Setting] public SceneFinishPopup sceneFinishPopup = null!;
    [Setting] public RepaireBuildShowPopup repairBuildShowPopup = null!;
    [Setting] public SceneObject lockGuidePopupGo = null!;
    private LockGuidePopup? lockGuidePopup;

    static MainStoryPopups() => Statics.OnReset(PopupBases.Clear);

    public static void Show<T>(object[]? param = null, Action<object[]?>? callback = null) where T : PopupBase
    {
        if (Get<T>() is { } popup) popup.Show(param, callback);
        else MainStoryLog.LogFatal("PopupBase ShowError! PopupBase is null,Name:" + typeof(T).Name, null);
    }

    public static void Hide<T>(object[]? result = null) where T : PopupBase
    {
        if (Get<T>() is { } popup) popup.Hide(result);
        else MainStoryLog.LogFatal("PopupBase HideError! PopupBase is null,Name:" + typeof(T).Name, null);
    }

    /// <summary>Null before any scene brought one, and after its scene has gone.</summary>
    public static T? Get<T>() where T : PopupBase => PopupBases.GetValueOrDefault(typeof(T)) is { } popup && popup != null ? (T)popup
        : null;

    /// <summary>Null while it can't be seen.</summary>
    public static T? Shown<T>() where T : PopupBase => Get<T>() is { Owner.ActiveInScene: true } popup ? popup : null;

    /// <summary>For a page that shows one without its scene. The result brings back whose place it took.</summary>
    public static Action Lend(PopupBase popup)
    {
        var type = popup.GetType();
        var own = PopupBases.GetValueOrDefault(type);
        PopupBases[type] = popup;
        return () =>
        {
            if (own is null) PopupBases.Remove(type);
            else PopupBases[type] = own;
        };
    }

    protected override void OnFirstFrame()
    {
        sceneFinishPopup.PopupFullScreenCover = popupFullScreenCoverImage;
        Register(sceneDialogPopup);
        Register(sceneFinishPopupWithLickButton);
        Register(sceneFinishPopup);
        Register(repairBuildShowPopup);
        lockGuidePopupGo.With<Canvas>(static c => (c.OverrideSorting, c.Order) = (true, LockGuideOrder)).With<Raycaster>();
        lockGuidePopup = CanvasController.InstantiateGameObject(lockGuidePopupGo, Owner)!.Get<LockGuidePopup>()!;
        lockGuidePopup.PopupFullScreenCover = popupFullScreenCoverImage;
        Register(lockGuidePopup);
    }

    private static void Register<T>(T popup) where T : PopupBase => PopupBases[typeof(T)] = popup;
}
