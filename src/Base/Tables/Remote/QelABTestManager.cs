namespace QuietPieces.Base.Tables;

/// <summary>A change of one table row that belongs to a variant of a feature.</summary>
public readonly record struct AbRecordInfo(string FeatureId, string CombId, string Record);

/// <summary>Sorts players into variants of features. Nobody compares any, so there is nothing to change.</summary>
public sealed class QelABTestManager : Singleton<QelABTestManager>
{
    private static readonly List<string> None = ["none"];
    private bool _isFirstInstall;

    public void Init(bool isFirstInstall, bool isUpgradeUser, bool dontUpdate, Action<SubmoduleInitStatus>? finishAction)
    {
        _isFirstInstall = isFirstInstall;
        finishAction?.Invoke(SubmoduleInitStatus.Fail);
    }

    /// <summary>What to lay over the tables; null as long as nobody knows, at the very first start.</summary>
    public List<AbRecordInfo>? GetAbConfig() => _isFirstInstall ? null : [];

    public void SaveUpdateData(bool save) { }

    public void XmInitFinished() { }

    public void LogAppAction(string name, string? value = null) { }

    public void LogFeatureAction(string featureId, string actionName, string? value = null) { }

    public List<string> GetAbAppliedCombList() => None;
}
