namespace QuietPieces.Game.Gallery;

/// <summary>Pictures that hang nowhere and come as presents: which there are, and which the player has.</summary>
public sealed class BonusBaseControl : Singleton<BonusBaseControl>
{
    private const string DailyReceivedIDs = "BonusBaseControl_DailyReceivedIDs";
    private readonly List<PictureMeta> _allBonusPicMetas = [];
    private readonly OrderedDictionary<string, PictureMeta> _receivedBonusPicDic = [];
    private readonly List<PictureMeta> _dailyReceivedBonusPic = [];
    private int _news;

    /// <summary>Before the home is built: it shows the theme of the presents.</summary>
    public void Init()
    {
        foreach (var row in QelXMaster.GetRawMetas<CmsBonusPicsRawMeta>())
        {
            if (QelPictureMetaMgr.instance.GetPictureMeta(row.PicId) is not { } picture) continue;
            _allBonusPicMetas.Add(picture);
            if (picture.IsPaintFlagActive(PaintFlag.IsReceiveBonusPic)) _receivedBonusPicDic[picture.GetID()] = picture;
        }

        foreach (string id in QelPreferences.GetString(DailyReceivedIDs).Split('|'))
        {
            if (_receivedBonusPicDic.TryGetValue(id, out var picture)) _dailyReceivedBonusPic.Add(picture);
        }

        TimeManager.Instance.Register(_ =>
        {
            QelPreferences.SetString(DailyReceivedIDs, "");
            _dailyReceivedBonusPic.Clear();
        }, sticky: true);
    }

    public List<PictureMeta> GetAllBonusPicMetas() => _allBonusPicMetas;

    public IReadOnlyDictionary<string, PictureMeta> GetReceivedBonusPicMetas() => _receivedBonusPicDic;

    /// <summary>The latest first.</summary>
    public List<KeyValuePair<string, PictureMeta>> GetReversedReceivedBonusPicMetas() => [.. _receivedBonusPicDic.Reverse()];

    public List<PictureMeta> GetDailyReceivedBonusPicMetas() => _dailyReceivedBonusPic;

    /// <summary>Whether a present has come since the caller asked last. The caller keeps the number.</summary>
    public bool IsUpdateShowBonusTag(ref int seen)
    {
        if (seen == _news) return false;
        seen = _news;
        return true;
    }

    /// <summary>False for a picture that is no present.</summary>
    public bool TryReceiveBonusPic(string id)
    {
        if (_allBonusPicMetas.Find(p => p.GetID() == id) is not { } picture) return false;
        ReceiveBonusPic(picture);
        QelEvent.Raise(SlideSettings.ShowPicturedSwitchChanged);
        return true;
    }

    public void ReceiveBonusPic(PictureMeta picture)
    {
        if (_receivedBonusPicDic.TryAdd(picture.GetID(), picture))
        {
            _news++;
            _dailyReceivedBonusPic.Add(picture);
            QelPreferences.SetString(DailyReceivedIDs, $"{QelPreferences.GetString(DailyReceivedIDs)}|{picture.GetID()}");
        }

        picture.SetPaintFlag(PaintFlag.IsReceiveBonusPic, true);
    }
}
