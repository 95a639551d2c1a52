namespace QuietPieces.Base.Ui;

/// <summary>What lies in the scene before the first page: the root with its three sheets, fonts, keys and the event system.</summary>
public static class UiScene
{
    private static string RootName => _Global.IsPad ? "UIRoot_Pad" : "UIRoot";

    /// <summary>The root, made at the first question.</summary>
    public static SceneObject Find() => Scene.Find(RootName) ?? Create();

    private static SceneObject Create()
    {
        Screen.BarColor = Tokens.Paper;
        if (EventSystem.Current == null) new SceneObject("EventSystem").With<EventSystem>();
        new SceneObject("Services").With<MgrFont>().With<EventProviderScript>();
        var root = new SceneObject(RootName).Stretch().With<Canvas>();
        root.Child("CanvasSlide").Stretch();
        root.Child("CanvasPop").Stretch();
        // Toasts lie above everything.
        root.Child("CanvasToast").Stretch().With<Canvas>(c => (c.OverrideSorting, c.Layer) = (true, "Top")).With<Raycaster>();
        return root;
    }
}
