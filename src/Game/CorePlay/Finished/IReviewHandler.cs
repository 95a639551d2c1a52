namespace QuietPieces.Game.CorePlay;

public enum IReviewHandlerAnimState
{
    Finished,
    Reviewing,
    AutoPainting,
}

/// <summary>Plays a finished picture once more, in fast motion.</summary>
public interface IReviewHandler
{
    void BindImage(RawImage image);

    void StartReview();

    void AddStateCallBack(Action<IReviewHandlerAnimState> callback);

    void RemoveStateCallBack(Action<IReviewHandlerAnimState> callback);

    /// <summary>Jumps to the end.</summary>
    void FinishNow();

    /// <summary>For saving and sharing.</summary>
    Texture? BuildFinishImage(int width, int height, int cropX, int cropY);

    RectTransform GetFinishImageTransform();
}
