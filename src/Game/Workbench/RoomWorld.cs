namespace QuietPieces.Game.Workbench;

/// <summary>What rooms need of the game. Where it runs already, nothing happens.</summary>
internal static class RoomWorld
{
    private const string Template = "Workbench/Empty";

    /// <summary>Pictures, themes and the story, as the game's start has them, and pages.</summary>
    public static void Begin()
    {
        StartGame();
        BeginPages();
    }

    /// <summary>Pages need a first one, which can't be closed.</summary>
    public static void BeginPages()
    {
        if (!MgrUI.instance.inited) MgrUI.instance.InitUI<EmptyPage>();
    }

    public static void BeginTables()
    {
        if (QelXMaster.IsInitializeFinished) return;
        QelXMaster.SetConfigMapper(RowTypes.Config);
        QelXMaster.SetCmsMapper(RowTypes.Cms);
        QelXMaster.Initialize(null);
    }

    public static void StartGame()
    {
        if (QelXMaster.IsInitializeFinished) return;
        BeginTables();
        CorePlayHelper.RegisterCorePlayLauncher(new JigsawCorePlayLauncher());
        CorePlayHelper.RegisterPictureFinishView(new JigSawFinishViewBuilder());
        Tabs.All = HomeTabs.All;
        JigsawDifficultyConfig.Instance.Init();
        MiniGameInit.Init();
        DataManager.Instance.Init(new RescueGameProvider());
        AudioManager.Instance.LoadResidentResources();
    }

    [Asset(Template)]
    private static SceneObject Build() => new SceneObject("Empty").Stretch();

    private sealed class EmptyPage : BaseUI
    {
        public override PageSourceType GetPageName() => PageSourceType.Unknown;

        protected override string GetPrefabPath() => Template;
    }
}
