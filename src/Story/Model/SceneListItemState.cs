namespace QuietPieces.Story;

/// <summary>How a list of scenes shows one.</summary>
public enum SceneListItemState
{
    Lock = 0,
    Unlocking = 1,
    Loading = 2,
    Started = 3,
    Finished = 4,
    Replay = 5,
}
