namespace QuietPieces.Base.Feedback;

/// <summary>One request for a motion, and what came of it.</summary>
public sealed class MotionReturnModel
{
    public string MotionName = "";

    /// <summary>Null where the table doesn't know the name.</summary>
    public ConfigUiMotionRawMeta? ConfigUiMotionRawModel;

    public List<int>? ResourceIds;

    /// <summary>One slot for each id, in the order of the ids.</summary>
    public List<ResourceData?>? Objects;

    public AsyncAbortController? AbortController;

    public Action<MotionReturnModel>? Callback;
}
