using System.Globalization;

namespace QuietPieces.Base.Feedback;

/// <summary>Feedback by name: a click, a burst, a set of sounds. The table says which resources make it up; the caller gets them once all are loaded.</summary>
public sealed class MotionManager : Singleton<MotionManager>
{
    private readonly MotionManagerModelUtil _modelUtil = new();

    /// <summary>The resource of a slot. A slot without a record is an error, which a motion's callback may leave to the manager.</summary>
    public static T? ResourceFormat<T>(List<ResourceData?>? objects, int index) where T : class
    {
        if (objects is null || index >= objects.Count) return null;
        return (objects[index] ?? throw new InvalidOperationException($"Slot {index} of the motion holds no resource")).GetResource<T>();
    }

    /// <summary>Makes sure that the manager exists.</summary>
    public void Init() { }

    /// <summary>Calls back inside the call when everything is loaded already.</summary>
    public void MotionOccur(string motionName, AsyncAbortController? controller, Action<MotionReturnModel>? callback)
    {
        var row = _modelUtil.GetMotionFromTable(motionName);
        var model = new MotionReturnModel
        {
            MotionName = motionName,
            ConfigUiMotionRawModel = row,
            AbortController = controller ?? new AsyncAbortController("InnerAbortController"),
            Callback = callback,
        };
        if (row is null) Report("MotionModel error: no motion in table", null, motionName);
        model.ResourceIds = _modelUtil.GetResourceIdsFromMotion(row);
        LoadResource(model, () =>
        {
            if (model.AbortController.Aborted) MgrUnloadAssets.PreUnloadUnusedAssets();
            else _safelyInvokeCallback(model);
        });
    }

    /// <summary>The callback gets the number of resources that were named.</summary>
    public void UnloadMotions(List<string> motionNames, Action<int>? callback)
    {
        var ids = new List<int>();
        foreach (string name in motionNames) ids.AddRange(_modelUtil.GetResourceIdsFromMotion(_modelUtil.GetMotionFromTable(name)) ?? []);
        ResourcesManager.Instance.UnloadResources(ids, _ => callback?.Invoke(ids.Count));
    }

    private static void LoadResource(MotionReturnModel model, Action finished)
    {
        if (model.ResourceIds is not { } ids)
        {
            finished();
            return;
        }

        var objects = model.Objects = [.. new ResourceData?[ids.Count]];
        if (ids.Count == 0)
        {
            finished();
            return;
        }

        int delivered = 0;
        for (int i = 0; i < ids.Count; i++)
        {
            ResourcesManager.Instance.LoadResource(ids[i], i, (index, _) =>
            {
                objects[index] = ResourcesManager.Instance.GetResourcesData(ids[index]);
                if (++delivered == ids.Count) finished();
            });
        }
    }

    private static void _safelyInvokeCallback(MotionReturnModel model)
    {
        try
        {
            model.Callback?.Invoke(model);
        }
        catch (Exception e)
        {
            Report("MotionManager call back error", e, model.MotionName);
        }
    }

    private static void Report(string message, Exception? e, string motionName) =>
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, message, e, new() { ["motionName"] = motionName }, FatalLevel.Normal);
}

/// <summary>Reads the rows of the motion table.</summary>
public sealed class MotionManagerModelUtil
{
    public ConfigUiMotionRawMeta? GetMotionFromTable(string motionName) => QelXMaster.GetRawMeta<ConfigUiMotionRawMeta>(motionName);

    public List<int>? GetResourceIdsFromMotion(ConfigUiMotionRawMeta? row) => row is null ? null : GetResourceIdsFromResouceString(row.ResourceIds);

    /// <summary>"12||7" is 12, 0 and 7.</summary>
    public List<int> GetResourceIdsFromResouceString(string text) => string.IsNullOrEmpty(text)
        ? []
        : [.. text.Split('|').Select(static part => int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out int id) ? id : 0)];
}
