/*
 * Turns each event into a short note in a ring of fixed size, so memory doesn't grow during a long
 * run. The dispatcher owns one and puts it first in its lists, so its methods run on the main
 * thread and need no lock. A reader can compare Version with the value it last saw and go through
 * Notes again when it has changed.
 */
namespace QuietPieces.Game.Ads;

/// <summary>One thing that happened to an advert.</summary>
public sealed record AdEventNote(DateTime Time, AdType Type, string What, string Detail);

/// <summary>Keeps the newest events, for the room that shows the layer at work.</summary>
public class QelAdListenerLog : QelAdListener, QelAdRevenueListener, QelRewardedAdListener, QelAdViewListener, QelAdRequestStartedListener,
    QelAdWillShowListener
{
    private const int Kept = 30;
    private readonly CycleArray<AdEventNote> _notes = new(Kept);

    /// <summary>The newest first.</summary>
    public IEnumerable<AdEventNote> Notes => _notes;

    /// <summary>Grows with every note.</summary>
    public int Version { get; private set; }

    public virtual void OnAdLoaded(QelAdInfo info) => Note(info, "loaded", $"eCPM {info.Ecpm():0.##}");

    public virtual void OnAdDisplayed(QelAdInfo info) => Note(info, "displayed", info.Placement);

    public virtual void OnAdHidden(QelAdInfo info) => Note(info, "hidden", info.Placement);

    public virtual void OnAdClick(QelAdInfo info) => Note(info, "clicked", info.Placement);

    public virtual void OnAdLoadFailed(string message, QelAdError error) =>
        Note(error.AdType, error.adUnitId, "load failed", $"{error.Code} {message}");

    public virtual void OnDisplayFailed(QelAdInfo info, QelAdError error) => Note(info, "display failed", error.Message);

    /// <summary>
    /// At most four decimals: 0.01234 is noted as 0.0123, and an amount below 0.00005 as 0.
    /// </summary>
    public virtual void onAdRevenuePaid(QelAdInfo info) => Note(info, "revenue", $"{info.Revenue:0.####}");

    public virtual void OnUserRewarded(QelAdInfo info, QelReward reward) => Note(info, "rewarded", reward.ToString());

    /// <summary>
    /// Expanding and collapsing leave no note, so Version stays as it is.
    /// </summary>
    public virtual void OnAdExpanded(QelAdInfo info) { }

    public virtual void OnAdCollapsed(QelAdInfo info) { }

    public virtual void onAdRequestStarted(string adUnitId, AdType type) => Note(type, adUnitId, "request", "");

    /// <summary>
    /// No unit is known yet, so an empty one is passed.
    /// </summary>
    public virtual void OnAdWillShow(AdType type, string adPlacement) => Note(type, "", "will show", adPlacement);

    private void Note(QelAdInfo info, string what, string detail) => Note(info.AdType, info.AdUnitId, what, detail);

    private void Note(AdType type, string unit, string what, string detail)
    {
        // Trim takes off the space left by an empty half: "request" has no detail, and "will show"
        // has no unit.
        _notes.Add(new AdEventNote(Clock.Now, type, what, $"{unit} {detail}".Trim()));
        // Raised after the note is added, so whoever sees the new number finds the note there.
        Version++;
    }
}
