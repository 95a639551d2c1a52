namespace QuietPieces.Game.Pictures;

/// <summary>
/// What the home keeps for its day, so that it is new then: pictures that haven't come out, and those of this week's days. Who has begun one
/// may go on with it.
/// </summary>
internal sealed class PicturesToCome(DailyChoice calendar)
{
    private HashSet<string> _ids = [];
    private DateTime _madeFor;

    public bool Has(PictureMeta picture)
    {
        var today = Clock.Now.Date;
        if (today != _madeFor) (_madeFor, _ids) = (today, Find(today));
        return _ids.Contains(picture.GetID()) && !picture.IsPainted;
    }

    private HashSet<string> Find(DateTime today) =>
    [
        .. QelGalleryDailyPicsMgr.Instance.Days.NotOut(today),
        .. Enumerable.Range(1, DailyChoice.Ahead).Select(day => calendar.Of(today.AddDays(day))?.GetConfigPicList()).OfType<string>(),
    ];
}
