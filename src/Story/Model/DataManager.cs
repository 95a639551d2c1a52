using System.Globalization;

namespace QuietPieces.Story;

/// <summary>The root of the story: every scene, in play order, and the one that the player works on.</summary>
public sealed partial class DataManager : StoryUtils.Singleton<DataManager>
{
    public const int DefaultSceneID = 101;
    public const int RgSceneParticleSortingOrderID = 0;
    private const string CheckedVersion = "story_files_checked_version";
    private readonly Dictionary<string, SceneData> _jigsawInScene = [];
    private SceneData? _currentSceneData, _recentlyUnlockedSceneData;

    /// <summary>A page may go on with the hand that points at an item.</summary>
    public event Action<int>? AnimGuideCallback;

    public event Action<int>? AnimFixingCallback;

    public event Action<bool, int>? AnimBubbleStateCallBack;

    /// <summary>The story is offered at all. Without it no file is touched, but its pictures are known.</summary>
    public bool ConfigSwitch { get; private set; }

    public bool ConfigAutoPopup { get; private set; }

    public bool CoreplaySwitch { get; private set; }

    /// <summary>What ships may have changed since the last start.</summary>
    public bool IsGameUpdated { get; private set; }

    public List<SceneData> SceneMetas { get; private set; } = [];

    /// <summary>The scene of each item's picture.</summary>
    public IReadOnlyDictionary<string, SceneData> JigsawInScene => _jigsawInScene;

    /// <summary>Of the page that is open.</summary>
    public MainStoryResource? Resource { get; private set; }

    public IMainStoryProvider MainStoryProvider { get; private set; } = new DefaultMainStoryProvider();

    /// <summary>The page's view, while there is one.</summary>
    public Component? CurrentSceneView { get; set; }

    public int RgSceneParticleSortingOrderMaxNum { get; set; }

    public void Init(IMainStoryProvider provider)
    {
        MainStoryProvider = provider;
        LoadConfig();
        LoadData();
        InitScene();
        if (!ConfigSwitch) return;
        PreloadEntrance();
        PreloadCurScene();
    }

    public void LoadConfig()
    {
        ConfigSwitch = MainStoryRepository.StorySceneSwitch();
        ConfigAutoPopup = MainStoryRepository.StoryScenePop();
        CoreplaySwitch = MainStoryRepository.StorySceneCoreplaySwitch();
    }

    public void LoadData()
    {
        string version = QelFAppInfo.GetAppVer();
        IsGameUpdated = ConfigSwitch && MainStoryRepository.PrefsApi.GetString(CheckedVersion, "") != version;
        // The last row of an id counts.
        var scenes = new Dictionary<string, SceneUserMeta>();
        foreach (var row in MainStoryRepository.DataBaseApi.Load<SceneUserMeta>()) scenes[row.ID] = row;
        var items = new Dictionary<string, SceneItemUserMeta>();
        foreach (var row in MainStoryRepository.DataBaseApi.Load<SceneItemUserMeta>()) items[row.ID] = row;

        var config = MainStoryRepository.ConfigProvider;
        List<SceneActionData> actions = [.. config.GetRawMetas<ConfigStoryActionRawMeta>().Select(row => new SceneActionData(row, items))];
        foreach (var row in config.GetRawMetas<ConfigStorySceneRawMeta>().OrderBy(static row => row.Order))
        {
            var saved = scenes.GetValueOrDefault(row.Id.ToString(CultureInfo.InvariantCulture));
            if (SceneData.Build(row, saved, actions, null, null) is not { } scene) continue;
            SceneMetas.Add(scene);
            foreach (var action in scene.Components) _jigsawInScene[action.RelatedPicId] = scene;
        }

        RefreshSceneOrder();
        DialogRawMetas = config.GetRawMetas<ConfigStoryDialogRawMeta>();
        ScriptRawMetas = config.GetRawMetas<ConfigStoryScriptRawMeta>();
        if (IsGameUpdated) MainStoryRepository.PrefsApi.SetString(CheckedVersion, version);
        IsGameUpdated = false;
    }

    /// <summary>Lists ask this for every picture.</summary>
    public bool IsRescuePictures(string? id) => !string.IsNullOrEmpty(id) && _jigsawInScene.ContainsKey(id);

    /// <summary>The page has taken the decoded scene: from now on this one is played.</summary>
    public void OnSceneCreate(MainStoryResource resource)
    {
        Resource = resource;
        SetCurrentScene(resource.Input);
        // Who is in it needs no lock to spring open any more.
        resource.Input.FreshUnlocked = false;
        if (!resource.Input.OwesThanks) resource.Input.SaveProgressStatus();
        PreloadEntrance();
        PreloadCurScene();
        PredownloadNextScene();
        ClearPreviousScene();
        UnloadPreviousScene();
    }

    public void ReleaseResource()
    {
        Resource?.Release();
        Resource = null;
    }

    /// <summary>For a player who waits for a scene that can't be opened now.</summary>
    internal void TellNotReady() =>
        MainStoryProvider.Toast(MainStoryRepository.CoreProvider.GetTextWithId(108005, "Picture will be ready soon, please wait a second."));

    public void PreparePicture(int itemIndex) => MainStoryRepository.ItemFixGame?.PreparePicture(itemIndex, null);

    public void ResumeGuideAnim(int itemIndex) => AnimGuideCallback?.Invoke(itemIndex);

    public void PlayRepairAnim(int itemIndex) => AnimFixingCallback!(itemIndex);

    public void SetAniBubbleState(bool isShow, int selectIndex) => AnimBubbleStateCallBack?.Invoke(isShow, selectIndex);
}
