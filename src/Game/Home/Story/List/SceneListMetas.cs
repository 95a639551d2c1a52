namespace QuietPieces.Game.Home;

public enum ListItemType
{
    ListItem = 0,
    ComingSoon = 1,
}

public enum ListItemModel
{
    /// <summary>In the pop-up.</summary>
    Normal = 0,

    /// <summary>On the Story tab.</summary>
    Tab = 1,
}

/// <summary>A row of the list of scenes.</summary>
public abstract record SceneListBaseMeta(ListItemType ListItemType, ListItemModel ListItemModel)
{
    public int ViewType => (int)ListItemType * 100 + (int)ListItemModel;
}

public sealed record SceneListItemMeta(SceneData SceneData, ListItemModel Model) : SceneListBaseMeta(ListItemType.ListItem, Model);

public sealed record SceneListComingSoonItemMeta(ListItemModel Model) : SceneListBaseMeta(ListItemType.ComingSoon, Model);

/// <summary>A cell of that list. The setters return the cell.</summary>
public abstract class SceneListBaseItem : ViewHolder
{
    public override float GetSize(object? meta) => Transform.Rect.Height;

    public abstract SceneListBaseItem SetMeta(SceneListBaseMeta meta);

    public abstract SceneListBaseItem SetEnterSceneAction(Action? action);

    /// <summary>With the place of the scene. Who sets it loads the scene, too.</summary>
    public abstract SceneListBaseItem SetOnClickAction(Action<int>? action);

    /// <summary>With what the cell shows and the scene's number, for every click.</summary>
    public abstract SceneListBaseItem SetOnClickPointAction(Action<SceneListItemState, int>? action);

    public abstract SceneListBaseItem SetIsPowerPlaySwitch(Func<bool>? isSceneSwitch);
}

/// <summary>Where the list ends.</summary>
public sealed class SceneListComingSoonItem : SceneListBaseItem
{
    public override SceneListBaseItem SetMeta(SceneListBaseMeta meta) => this;

    public override SceneListBaseItem SetEnterSceneAction(Action? action) => this;

    public override SceneListBaseItem SetOnClickAction(Action<int>? action) => this;

    public override SceneListBaseItem SetOnClickPointAction(Action<SceneListItemState, int>? action) => this;

    public override SceneListBaseItem SetIsPowerPlaySwitch(Func<bool>? isSceneSwitch) => this;
}
