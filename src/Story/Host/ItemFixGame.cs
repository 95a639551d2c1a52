namespace QuietPieces.Story;

public enum RGStatus
{
    Idle = 0,
    InScene = 1,
    InPaint = 2,
}

/// <summary>The game that repairs a thing of a scene. An index is an action's place in its scene.</summary>
public interface ItemFixGame
{
    void GetPictureStatus(SceneActionData actionData, out bool finished, out bool unlocked);

    void SetCurScene(SceneData? scene);

    void SceneClose(SceneData? scene);

    List<DownloadItem>? GetExtraDownloadItems(SceneData? scene);

    void PreparePicture(int itemIndex, Action<bool>? picPrepareCallback);

    /// <summary>On its way, but it can't be played yet.</summary>
    bool IsPreparing(int itemIndex) => false;

    /// <summary>False: it can't be played now. Else the callback tells later whether it was finished.</summary>
    bool StartPicture(int itemIndex, Action<bool>? picFinishedCallback);
}
