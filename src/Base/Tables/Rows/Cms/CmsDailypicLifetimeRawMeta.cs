namespace QuietPieces.Base.Tables;

/// <summary>cms_dailypic_lifetime: the daily pictures of a week of the player's life.</summary>
public sealed class CmsDailypicLifetimeRawMeta : BaseCmsDailypicRawMete
{
    /// <summary>1 is the week of the first launch, -1 the one before it.</summary>
    public int LifeTime { get; set; }
}
