using System.Globalization;

namespace QuietPieces.Base.Analytics;

/// <summary>
/// Says how often the player finishes pictures or watches adverts for a reward, in words. The word follows the count for some days after the first start, and stays as it is then.
/// </summary>
public sealed class UserGroupManager2 : Singleton<UserGroupManager2>
{
    private const string StartTimeKey = "USER_GROUP_KEY_COMFIRM_START_TIME_LONG";
    private const string CountKey = "USER_GROUP_KEY_LEVEL";
    private const string NameKey = "USER_GROUP_KEY_LEVEL_NAME";
    private const string FirstChangeKey = "USER_GROUP_KEY_FIRST_LEVEL_CHANGE";
    private const string Unknown = "unknown";
    private static readonly int[] defaultLevels = [1, 5, 10];
    private static readonly string[] defaultLevelNames = ["never", "sometimes", "often", "frequently"];

    /// <summary>The feature whose comparison hears of a first change, and at which hours at the latest.</summary>
    private static readonly (string Tag, string Feature, int[] Hours)[] Tags =
    [
        ("tag_watch_reward", "feature-875k7d9tf", [1, 24, 48]),
        ("tag_complete_pics", "feature-875kenrag", [1, 8, 12]),
    ];

    private readonly Dictionary<string, (int Count, string Name)[]> _userGroupLevelDict = [];
    private long _startTimestamp;
    private int _currentDays;

    public void Init()
    {
        if (!QelPreferences.HasKey(StartTimeKey)) QelPreferences.SetLong(StartTimeKey, QelFTimeUtils.GetCurrentTimestamp());
        _startTimestamp = QelPreferences.GetLong(StartTimeKey);
        _currentDays = (int)(SinceStart(QelFTimeUtils.OneMinute) / (24 * 60)) + 1;
        foreach (var (tag, _, _) in Tags)
        {
            _userGroupLevelDict[tag] = Levels(tag);
            if (IsOpen(tag) || Level(tag) != Unknown) continue;
            // A player who did nothing so far is known now, too.
            if (_userGroupLevelDict[tag] is [var lowest, ..]) ChangeLevel(tag, lowest.Name);
        }
    }

    public void AddCountToLevel(UserGroupType type, int increaseNum)
    {
        string tag = Tags[(int)type].Tag;
        int count = QelPreferences.GetInt(CountKey + tag) + increaseNum;
        QelPreferences.SetInt(CountKey + tag, count);
        if (!_userGroupLevelDict.ContainsKey(tag) || !IsOpen(tag)) return;
        string level = LevelOf(tag, count);
        if (level != Level(tag)) ChangeLevel(tag, level);
    }

    public string GetLocalUserGroupLevel(UserGroupType userGroup) => Level(Tags[(int)userGroup].Tag);

    public void LogUserGroupLevelNames(Dictionary<string, object?> logTmpDic)
    {
        foreach (var (tag, _, _) in Tags) logTmpDic[tag] = Level(tag);
    }

    private static string Level(string tag) => QelPreferences.GetString(NameKey + tag, Unknown);

    /// <summary>Counts and their words. Lists of different length are a mistake in the table, and give none.</summary>
    private static (int Count, string Name)[] Levels(string tag)
    {
        int[] counts = QelXMaster.GameConfigIntArrayValue(tag + "_level", defaultLevels)!;
        string[] names = QelXMaster.GameConfigStringArrayValue(tag + "_level_name", defaultLevelNames);
        if (!counts.Contains(0)) counts = [0, .. counts];
        return counts.Length == names.Length ? [.. counts.Zip(names)] : [];
    }

    private bool IsOpen(string tag) => QelXMaster.GameConfigIntValue(tag + "_comfirm_days", 3) >= _currentDays;

    private long SinceStart(long unit) => (QelFTimeUtils.GetCurrentTimestamp() - _startTimestamp) / unit;

    private string LevelOf(string tag, int count)
    {
        string level = Unknown;
        foreach (var (from, name) in _userGroupLevelDict.GetValueOrDefault(tag, []).Skip(1))
        {
            if (count < from) break;
            level = name;
        }

        return level;
    }

    private void ChangeLevel(string tag, string level)
    {
        string before = Level(tag);
        QelPreferences.SetString(NameKey + tag, level);
        QelAppLogUtil.LogAppAction(tag + "_status_change", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>
        {
            ["tag_status_from"] = before,
            ["tag_status_to"] = level,
            ["status_change_time"] = (int)SinceStart(QelFTimeUtils.OneMinute),
        });
        if (QelPreferences.GetInt(FirstChangeKey + tag, 1) != 1) return;
        QelPreferences.SetInt(FirstChangeKey + tag, 0);
        var (_, feature, hours) = Tags.First(t => t.Tag == tag);
        long hour = SinceStart(60 * QelFTimeUtils.OneMinute);
        foreach (int mark in hours.Where(mark => mark >= hour)) QelAppLogUtil.ABLogFeatureAction(feature, string.Create(CultureInfo.InvariantCulture, $"{tag}_{mark}h"), 1);
    }
}
