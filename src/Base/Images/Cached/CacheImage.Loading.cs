namespace QuietPieces.Base.Images;

public partial class CacheImage
{
    private const string LoadingPath = "Prefab/uGUI/Common/Loading";

    /// <summary>A picture of the story, from the server or from what ships.</summary>
    public void LoadImageOfStory(string imgPath, CacheImageDisplayArgs? displayArgs = null)
    {
        try
        {
            string name = QelUtils.GetFileNameFromUrl(imgPath) ?? "", des = QelUtils.GetCacheFilePath("Story/" + name);
            SetNewInfo(!File.Exists(des) && StreamFileHelper.GetConfig().Story.TryGetValue(name, out string? shipped) ? shipped : imgPath, des,
                cacheImageDisplayArgs: displayArgs);
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, $"Load Failed, loadimgPath: {imgPath}, error: {e.Message} ", FatalLevel.Normal);
        }
    }

    private CacheImageLoading? FindLoadingView()
    {
        if (Owner.Find("Loading") is { } there) return there.Get<CacheImageLoading>();
        var behind = bg ?? Owner.Find("bg")?.Get<Image>();
        if (CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(LoadingPath), Owner) is not { } view) return null;
        view.SiblingIndex = 1;
        view.Name = "Loading";
        if (view.Get<CacheImageBGLoading>() is { } loading) loading.BG = behind;
        return view.Get<CacheImageLoading>();
    }

    private void ShowLoadingView()
    {
        if (!_needShowLoadingUi || !_loadingUI.Alive()) return;
        bool moves = _loadingUI.ShowLoading(_loadingArgs!);
        LoadingIconStatusChangeAction?.Invoke(moves);
    }

    private void HideLoadingView()
    {
        if (_loadingUI.Alive()) _loadingUI.HiddenLoading();
        LoadingIconStatusChangeAction?.Invoke(false);
    }
}
