namespace QuietPieces.Story;

/// <summary>The pop-ups of the story over one page of the home. The ones of the page in front answer.</summary>
public sealed class RescueHomePopups : Component
{
    public const string Template = "MainStory/Prefab/Entry/RescueGameEntranceEntry";

    [Setting] public PopupFullScreenCoverImage? popupFullScreenCover;
    [Setting] public SceneLoadingPopup? popupSceneLoading;
    private readonly Dictionary<Type, PopupBase> _popupBases = [];
    private string _rescueHomeName = "";

    public void Init(string name)
    {
        _rescueHomeName = name;
        Register(popupSceneLoading);
        RescueGameEntranceEntryControl.AddHomePopupStack(this);
    }

    public string GetHomeName() => _rescueHomeName;

    public void SetHomeName(string name) => _rescueHomeName = name;

    /// <summary>Fails for a kind that this page doesn't have.</summary>
    public T GetHomePopupBase<T>() where T : PopupBase => (T)_popupBases[typeof(T)];

    protected override void OnDestroy() => RescueGameEntranceEntryControl.RemoveHomePopupStack(this);

    private void Register(PopupBase? popup)
    {
        if (popup == null) return;
        popup!.PopupFullScreenCover = popupFullScreenCover;
        _popupBases[popup.GetType()] = popup;
    }

    [Asset(Template)]
    private static SceneObject Build()
    {
        var root = new SceneObject("RescueGameEntranceEntry").Stretch().With<Canvas>().With<Raycaster>();
        var cover = root.Child("Cover").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Dim.WithAlpha(0), true));
        cover.Active = false;
        var loading = SceneLoadingPopup.Build(root);
        root.With<PopupFullScreenCoverImage>(c => c.image = cover.Get<Image>());
        return root.With<RescueHomePopups>(p =>
            (p.popupFullScreenCover, p.popupSceneLoading) = (root.Get<PopupFullScreenCoverImage>(), loading.Get<SceneLoadingPopup>()));
    }
}
