namespace QuietPieces.Game.Boot;

/// <summary>Scenes are pages like all others.</summary>
internal sealed class SceneBinder : IMainSceneBinder
{
    public void Display(MainStoryResource? mainStoryResource, Action? complete)
    {
        if (mainStoryResource is null || !mainStoryResource.Ready()) return;
        MgrUI.instance.Push<RGSceneBinderSlide>(null, complete is null ? [mainStoryResource] : [mainStoryResource, complete]);
    }

    public void Close(BackToHomeSceneType type, Action? complete) => MgrUI.instance.Pop<RGSceneBinderSlide>(complete);

    public SceneObject? InstantiateItem(SceneObject? template, SceneObject? parent) =>
        CanvasController.InstantiateGameObject(template, parent);

    public void LoadScene(SceneLoadingHandle loadingHandle) => MainStorySceneActions.LoadSceneReuse(loadingHandle, this);
}

/// <summary>Every piece that comes home in a puzzle is a star of the story.</summary>
internal sealed class RescueGameProvider : DefaultMainStoryProvider
{
    public override string CustomStarPrefsKey() => JigsawRepository.FinishedPieces;

    public override void Toast(string msg) => MgrToast.ShowToast<ToastUIDoneTips02>(new BaseDataToast(0, msg));

    public override void HideToast() => MgrToast.HideToast<ToastUIDoneTips02>();

    public override void Show<T>(object[] param, Action<object[]?>? closeCallback, Action<object[]?>? showCallback) =>
        RescueGameEntranceEntryControl.Show<T>(param, closeCallback, showCallback);

    public override void Hide<T>(object[]? result, Action<object[]?>? callback) =>
        RescueGameEntranceEntryControl.Hide<T>(result, callback);
}
