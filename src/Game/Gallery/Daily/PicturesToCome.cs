namespace QuietPieces.Game.Gallery;

/// <summary>
/// What the home keeps for its day, so that it is new then: pictures that haven't come out, and those of this week's days. Who has begun one
/// may go on with it.
/// </summary>
internal sealed class PicturesToCome(DailyChoice calendar)
{
    private HashSet<string> _ids = [];
    private (DateTime Day, int Finished) _madeFor;

    public bool Has(PictureMeta picture)
    {
        // A finished picture may have been that of one of these days.
        var now = (Clock.Now.Date, QelDataReportSave.GetTotalCompleteCount());
        if (now != _madeFor) (_madeFor, _ids) = (now, Find(now.Date));
        return _ids.Contains(picture.GetID()) && !picture.IsPainted;
    }

    private HashSet<string> Find(DateTime today) =>
    [
        .. QelGalleryDailyPicsMgr.Instance.Days.NotOut(today),
        .. Enumerable.Range(1, DailyChoice.Ahead).Select(day => calendar.Of(today.AddDays(day))?.GetConfigPicList()).OfType<string>(),
    ];
}
