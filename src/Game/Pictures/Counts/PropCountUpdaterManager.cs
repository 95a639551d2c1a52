namespace QuietPieces.Game.Pictures;

/// <summary>How many props a player has. All grants and uses go through here, and all that show a count hear of them.</summary>
public sealed class PropCountUpdaterManager : Singleton<PropCountUpdaterManager>
{
    private readonly Dictionary<PropType, PropCountUpdater> _updaters = [];

    public event Action<PropCountUpdateModel>? PropCountUpdated;

    public static FixedPropType FixedPropType => FixedPropType.Original;

    public void InitUpdaters()
    {
        Add(PropType.Fixed, new FixedPropCountUpdater("props_count"));
        Add(PropType.Bomb, new PropCountUpdater("bombs_count"));
        Add(PropType.Preview, new PropCountUpdater("previews_count"));
    }

    public int GetLocalPropCount(PropType type) => Find(type)?.GetLocalPropCount() ?? 0;

    public void IncreasePropCount(PropAnimType animType, PropType receiverType, PropSourceType sourceType, int count) =>
        Find(receiverType)?.IncreasePropCount(animType, receiverType, sourceType, count);

    public void DecreasePropCount(PropSourceType sourceType, PropType receiverType, PropAnimType animType, int count, Action? paidFor = null) =>
        Find(receiverType)?.DecreasePropCount(sourceType, receiverType, animType, count, paidFor);

    public bool GetPropFreeStatus(PropType type) => _updaters.GetValueOrDefault(type)?.GetFree() ?? false;

    /// <summary>For reports: -2 too early, -3 nothing that is counted.</summary>
    public int GetLogPropCount(PropType type) => Log(type, static updater => updater.GetLocalPropCount());

    public int GetLogShowedPropCount(PropType type) => Log(type, static updater => updater.GetLocalShowedPropCount());

    public bool SaveShowedPropCount(PropType type, int count)
    {
        if (!_updaters.TryGetValue(type, out var updater)) return false;
        updater.SaveLocalShowedPropCount(count);
        return true;
    }

    private void Add(PropType type, PropCountUpdater updater)
    {
        if (_updaters.TryAdd(type, updater)) updater.PropCountUpdaterCountUpdated += change => PropCountUpdated?.Invoke(change);
    }

    private int Log(PropType type, Func<PropCountUpdater, int> count) => _updaters.Count == 0 ? -2 : _updaters.TryGetValue(type, out var updater) ? count(updater) : -3;

    private PropCountUpdater? Find(PropType type, [System.Runtime.CompilerServices.CallerMemberName] string caller = "")
    {
        if (_updaters.TryGetValue(type, out var updater)) return updater;
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, $"PropCountUpdaterManager {caller} Type {type} not found", FatalLevel.Normal);
        return null;
    }
}
