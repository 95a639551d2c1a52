namespace QuietPieces.Game.Gallery;

/// <summary>A day of the prayer calendar: its number, or a flame. Today gets its flame as soon as the day is kept.</summary>
public sealed class PrayerCalendarItem : Component
{
    [Setting] public Label _topText = null!;
    [Setting] public RawImage _topImage = null!;
    [Setting] public Image _bg = null!;
    private CalendarItemStatus _status;

    public void UpdateStatus(CalendarItemStatus status, int day)
    {
        if (_status == CalendarItemStatus.Today) QelEvent.UnSubscribe(DailyPrayerBFManager.SaveSuccess, OnDailyPrayerHistorySaveSuccess);
        _status = status;
        bool prayed = status == CalendarItemStatus.Prayed
            || (status == CalendarItemStatus.Today && DailyPrayerMgr.Instance.IsTodayInHistory());
        var (ground, number) = status switch
        {
            CalendarItemStatus.Today => (UIColorHelper.Brown125, UIColorHelper.ItemBgColor),
            CalendarItemStatus.UnPrayed => (UIColorHelper.TopBrnSelectAlpha02, UIColorHelper.Brown125),
            CalendarItemStatus.Prayed => (UIColorHelper.TopBrnSelectAlpha08, Color.Clear),
            CalendarItemStatus.Future => (UIColorHelper.TopBrnSelectAlpha01, UIColorHelper.Brown193Alpha05),
            _ => (UIColorHelper.TopBrnSelectAlpha01, Color.Clear),
        };
        (_bg.Color, _topText.Color, _topText.Text) = (ground, number, $"{day}");
        SetDateText(prayed);
        if (status != CalendarItemStatus.Today || prayed) return;
        QelEvent.Subscribe(DailyPrayerBFManager.SaveSuccess, OnDailyPrayerHistorySaveSuccess);
    }

    internal static SceneObject Build(SceneObject cell, float size)
    {
        cell.Size(size, size).Shape(Color.Clear, size * 0.27f).With(out Image ground);
        cell.Child("Number").Stretch().Text("", Tokens.RowText, weight: 900).With(out Label number);
        cell.Child("Flame").Size(size * 0.43f, size * 0.65f)
            .With(out RawImage flame, static i => (i.Texture, i.RaycastTarget) = (PrayerCandles.Mark, false));
        return cell.With<PrayerCalendarItem>(c => (c._bg, c._topText, c._topImage) = (ground, number, flame));
    }

    protected override void OnDestroy() => QelEvent.UnSubscribe(DailyPrayerBFManager.SaveSuccess, OnDailyPrayerHistorySaveSuccess);

    private void SetDateText(bool prayed) => (_topText.Owner.Active, _topImage.Owner.Active) = (!prayed, prayed);

    private void OnDailyPrayerHistorySaveSuccess()
    {
        if (DailyPrayerMgr.Instance.IsTodayInHistory()) SetDateText(true);
    }
}
