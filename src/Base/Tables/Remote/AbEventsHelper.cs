namespace QuietPieces.Base.Tables;

/// <summary>Writes down what players of a trial do, so that variants can be compared.</summary>
public sealed class AbEventsHelper(string sessionId, bool dontUpdate)
{
    private const int CountsBetweenSaves = 5;
    private List<string> _combIdList = [];
    private Dictionary<string, FeatureModel> _appliedFeaturesDict = [];
    private int _actionCount = QelPreferences.GetInt(AbTestUtils.ActionCount);

    public string SessionId { get; set; } = sessionId;

    public void UpdateAppliedFeatures(List<string> combIdList, Dictionary<string, FeatureModel> appliedFeatures) => (_combIdList, _appliedFeaturesDict) = (combIdList, appliedFeatures);

    public void AddAppAction(string name, object? value)
    {
        if (dontUpdate) return;
        var record = Record("App", name, value);
        if (_combIdList.Count > 0) record["Combs"] = _combIdList;
        AbActionKit.LogAction(record);
        if (name == "main_app_open") AbActionKit.UploadImmediately();
    }

    /// <summary>Only for a feature that this player has.</summary>
    public void AddFeatureAction(string featureId, string actionName, object? value)
    {
        if (dontUpdate || !_appliedFeaturesDict.TryGetValue(featureId, out var feature)) return;
        var record = Record("Feature", actionName, value);
        record["FeatureId"] = featureId;
        record["FeatureType"] = "permanent";
        if (!string.IsNullOrEmpty(feature.CombId)) record["CombId"] = feature.CombId;
        AbActionKit.LogAction(record);
    }

    public void SaveActionCount() => QelPreferences.SetInt(AbTestUtils.ActionCount, _actionCount);

    private static string GetEventId() => Guid.NewGuid().ToString();

    /// <summary>Grows with each record. Not every step is kept: the service only sorts by it.</summary>
    private int GetActionCount()
    {
        if (++_actionCount % CountsBetweenSaves == 0) SaveActionCount();
        return _actionCount;
    }

    /// <summary>Its fields stand in the order in which the service expects them.</summary>
    private Dictionary<string, object?> Record(string type, string name, object? value)
    {
        var record = new Dictionary<string, object?>
        {
            ["ActionId"] = GetEventId(), ["Timestamp"] = AbTestUtils.GetFixedTimestamp(), ["ActionCount"] = GetActionCount(), ["ActionType"] = type,
        };
        if (SessionId.Length > 0) record["SessionId"] = SessionId;
        record["ActionName"] = name;
        if (value is not null) record["ActionValue"] = value;
        return record;
    }
}
