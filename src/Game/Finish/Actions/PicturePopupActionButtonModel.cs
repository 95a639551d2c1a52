namespace QuietPieces.Game.Finish;

public enum PicturePopupActionButtonType
{
    Restart,
    Save,
    Share,
    ThumbsUp,
}

public enum PicturePopupActionButtonCallbackTime
{
    BeforeAnimation,
    AfterAnimation,
}

public enum PicturePopupActionButtonCallbackType
{
    Fired,

    /// <summary>It was liked before.</summary>
    NotFired,
}

/// <summary>One of the round buttons below a finished picture. The time is that until a like button begins to pulse.</summary>
public sealed record PicturePopupActionButtonModel(
    PictureMeta PictureMeta, PicturePopupActionButtonType ButtonType, Action<PicturePopupActionButtonCallbackType> OnClick, PicturePopupActionButtonCallbackTime CallbackTime, float Time = 0);
