namespace QuietPieces.Base.Tables;

/// <summary>cms_dailypic: the daily pictures of a week of the calendar.</summary>
public sealed class CmsDailypicRawMeta : BaseCmsDailypicRawMete
{
    /// <summary>yyyy/MM/dd.</summary>
    public string StartDate { get; set; } = "";

    public string EndDate { get; set; } = "";
}
