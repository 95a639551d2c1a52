namespace QuietPieces.Story;

/// <summary>A card with the scene's picture, while the scene is made ready. One that is ready already opens without it.</summary>
public sealed partial class SceneLoadingPopup : PopupBase
{
    private const float BackButtonAgain = 2;

    [Setting] public SceneObject? popupPanel;
    [Setting] public LoadScript? progress;
    [Setting] public CacheImage? cacheImage;
    private SceneObject? btn_Back;
    private Label? txt_Title, txt_TitleDi, txt_Progress, txt_Tips;
    private SizeDeltaProgress? progressBar;
    private SceneData? _sceneData;

    public static void ShowSceneLoadingPopup(params object[] param) =>
        DataManager.Instance.MainStoryProvider.Show<SceneLoadingPopup>(param, null, null);

    public override void Show(object[]? param, Action<object[]?>? closeCallback, Action<object[]?>? showCallback = null)
    {
        progress!.Reset();
        _sceneData = param is [SceneData given, ..] ? given : DataManager.Instance.GetCurrentScene();
        if (_sceneData is not null && PreloadScene.Instance.GetScene(_sceneData) is not null)
        {
            OnNotDisPlayLoadingWindow();
            progress.StartLoading(_sceneData);
            return;
        }

        base.Show(param, closeCallback);
        OnEnterLoadingWindow();
        Init(param);
        progress.StartLoading(_sceneData, End, End,
            new LoadProgressHandle { progress = progressBar, UpdateProgressAct = value => UpdateProgressBar(value, false) });
        InitUI();
    }

    public void Init(object[]? param)
    {
        btn_Back = popupPanel!.Find("BackBtnPanel/BackBtn");
        txt_Title = popupPanel.Find("SceneListItem/SceneDisplay/txt_Des")?.Get<Label>();
        txt_TitleDi = popupPanel.Find("SceneListItem/SceneDisplay/SceneImage/Img_TitleDi/txt_Chapter_Ing")?.Get<Label>();
        txt_Progress = popupPanel.Find("txt_Progress")?.Get<Label>();
        txt_Tips = popupPanel.Find("txt_Tips")?.Get<Label>();
        progressBar = popupPanel.Find("ProgressBar")?.Get<SizeDeltaProgress>();
        ShowBackBtn();
        MgrInput.Get(btn_Back!).onClick = _ => OnclickBack();
        QelCoroutineUtil.DispatchAfter(BackButtonAgain, ShowBackBtn);
        UpdateProgressBar(0, false);
    }

    public void InitUI()
    {
        if (_sceneData is not { } scene) return;
        bool finished = scene.Finished();
        txt_Title!.Text = QelLanguage.GetTextWithId(finished ? scene.SceneRawMeta.SceneCompleteDes : scene.SceneRawMeta.Title,
            "Story Game");
        txt_TitleDi!.Text = $"{QelLanguage.GetTextWithId(1000039, "Chapter")} {DataManager.Instance.GetSceneDataIndex(scene)}";
        txt_Tips!.Text = QelLanguage.GetTextWithId(130009, "Loading");
        PlacePicture.Show(cacheImage!, scene);
    }

    public void UpdateProgressBar(float value, bool animate) => txt_Progress!.Text = $"{(int)(Math.Clamp(value, 0, 1) * 100)}%";

    public void ShowBackBtn()
    {
        if (btn_Back != null) btn_Back!.Active = true;
    }

    public void OnclickBack()
    {
        MgrInput.Get(btn_Back!).onClick = null;
        progress!.Reset();
        OnQuitLoadingWindow();
        End();
    }

    protected override void PlayEnterAnimation() => Transform.LocalScale = Vector2.One;

    /// <summary>Another page covers the home: whoever goes there has given up the visit.</summary>
    protected override void OnDisable()
    {
        if (Owner.Active && progress!.State == LoadScriptState.Loading) OnclickBack();
    }

    private static void OnEnterLoadingWindow() => Report("story_loading_show");

    private static void OnNotDisPlayLoadingWindow() => Report("story_loading_notshow");

    private static void OnQuitLoadingWindow() => Report("story_loading_quit");

    private static void Report(string name) =>
        QelAppLogUtil.LogAppAction(name, QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>());

    private void End()
    {
        QelCoroutineUtil.CancelDispatch(ShowBackBtn);
        Hide(null);
    }
}
