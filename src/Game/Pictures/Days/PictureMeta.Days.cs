namespace QuietPieces.Game.Pictures;

public sealed partial class PictureMeta
{
    /// <summary>Done on another day. What was finished today keeps its place in a list until tomorrow.</summary>
    public bool IsFinishedBeforeToday => IsPictureFinished && GetModifyTime() / QelFTimeUtils.OneDay != TimeManager.GetCurrentDay();

    /// <summary>False for one that lies half done, also where it was begun anew.</summary>
    internal bool IsFinishedBefore(DateTime day) => IsPictureFinished && GetModifyTime() < QelFTimeUtils.ConvertDataTimeToLong(day);
}
