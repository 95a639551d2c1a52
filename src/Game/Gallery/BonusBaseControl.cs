namespace QuietPieces.Game.Gallery;

/// <summary>Pictures that a player got as a present. There are none yet.</summary>
public sealed class BonusBaseControl : Singleton<BonusBaseControl>
{
    public bool IsUpdateShowBonusTag => false;

    public void Init() { }

    public List<PictureMeta> GetAllBonusPicMetas() => [];

    public List<PictureMeta> GetDailyReceivedBonusPicMetas() => [];

    public List<KeyValuePair<string, PictureMeta>> GetReversedReceivedBonusPicMetas() => [];
}
