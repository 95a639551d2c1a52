namespace QuietPieces.Game.Home;

/// <summary>What a list of scenes is to do.</summary>
/// <param name="EnterScene">After a cell has opened its scene.</param>
/// <param name="Click">Opens a scene in place of its cell.</param>
/// <param name="ClickPoint">Hears of every click.</param>
/// <param name="StartOffset">Room above the first cell.</param>
public sealed record SceneListActions(Action? EnterScene, Action<int>? Click, Action<SceneListItemState, int>? ClickPoint, float StartOffset,
    Func<bool>? SceneSwitch, ListItemModel Model);

/// <summary>One list of scenes in a container, built from how the scenes stand now.</summary>
public sealed class SceneListRecycleView
{
    public const string OnDidAppearCallback = "SceneListPopup_OnDidAppearCallback";
    public const string OnScrollValueChange = "SceneListPopup_OnScrollValueChange";
    private SceneObject? _go;

    public SceneListRecycleView(SceneObject? container, SceneListActions actions)
    {
        if (container is null) return;
        Init(container, actions);
        MainStoryRepository.EventApi.Raise(OnDidAppearCallback);
    }

    public RecycleView RecycleView { get; private set; } = null!;

    public SceneListAdapter Adapter { get; private set; } = null!;

    public ScrollRectFaster Scroll { get; private set; } = null!;

    public float Height { get; private set; }

    /// <summary>Shows the scenes anew.</summary>
    public void UpdatePos() => Fill(ListItemModel.Normal);

    public void Destroy()
    {
        if (_go != null) _go.Destroy();
    }

    private void Init(SceneObject container, SceneListActions actions)
    {
        Height = actions.StartOffset;
        _go = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(SceneListTemplates.List), container)!;
        Scroll = _go.Part<ScrollRectFaster>();
        RecycleView = StoryUtils.AddComponent<RecycleView>(Scroll.Owner);
        Adapter = StoryUtils.AddComponent<SceneListAdapter>(Scroll.Owner);
        (Adapter.onEnterScene, Adapter.onClick) = (actions.EnterScene, actions.Click);
        (Adapter.onClickPointItemState, Adapter.isSceneSwitch) = (actions.ClickPoint, actions.SceneSwitch);
        Fill(actions.Model);
        Scroll.ValueChanged += static _ => MainStoryRepository.EventApi.Raise(OnScrollValueChange);
    }

    private void Fill(ListItemModel model)
    {
        Adapter.Init(model);
        RecycleView.Init(Scroll, Adapter, Height, 0);
        Adapter.UpdatePos(model);
    }
}
