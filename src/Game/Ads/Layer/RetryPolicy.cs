namespace QuietPieces.Game.Ads;

/// <summary>Whose unit is tried again.</summary>
public sealed class RetryPolicyContext(AdType type, QelAdTypeFindStrategy strategy) : IRetryPolicyContext
{
    public AdType AdType => type;

    public QelAdTypeFindStrategy AdTypeFindStrategy => strategy;

    /// <summary>When the last load began; 0: none did.</summary>
    public long lastLoadFailTimestamp { get; set; }

    public string GetTag() => AdType + AdTypeFindStrategy.GetType().Name;
}

public interface IRetryPolicyContext
{
    string GetTag();
}

public interface RetryCondition
{
    bool Match(RetryPolicyContext context);
}

/// <summary>Nothing is ready, and the last try is so long ago that no other retry can be on its way.</summary>
public sealed class RetryAdTypeCondition : RetryCondition
{
    private const long LongestBackOff = 64_000;

    public bool Match(RetryPolicyContext context) =>
        !context.AdTypeFindStrategy.IsReady() && context.lastLoadFailTimestamp != 0
        && QelAdUtils.GetCurrentTimestamp() - context.lastLoadFailTimestamp >= LongestBackOff;
}

/// <summary>Tries again after 2, 4, 8 seconds and so on, and looks every half minute whether anything is ready at all.</summary>
public sealed class RetryPolicy
{
    private const float LookEvery = 30;
    private readonly RetryPolicyContext context;
    private readonly List<RetryCondition> _conditions = [];
    private readonly string retryTag;
    private readonly string loopTag;
    private readonly Action _retry;
    private readonly Action _look;
    private int limitRetryCount;
    private Action<string, AdType, string>? retryAction;
    private int retryAttempCount;
    private bool isInLooping;

    private RetryPolicy(RetryPolicyContext context)
    {
        this.context = context;
        (retryTag, loopTag) = ("retry_" + context.GetTag(), "loop_" + context.GetTag());
        (_retry, _look) = (RetryAction, LoopCheckRetryAction);
    }

    private static IBasicAdProvider Provider => QelAdManager.BasicAdProvider!;

    /// <summary>Failures since the last success.</summary>
    public int Attempts => retryAttempCount;

    public static RetryPolicy CreateFromAdType(AdType type, QelAdTypeFindStrategy strategy) =>
        new Builder(new RetryPolicyContext(type, strategy))
            .SetMaxNumberOfRetries(6)
            .SetRetryAction(QelAdManager.qelAdLoadService.LoadAdUnitID)
            .SetRetryConditions([new RetryAdTypeCondition()])
            .Build();

    public void Retry()
    {
        retryAttempCount++;
        Provider.CancelDispatchByTag(_retry, retryTag);
        Provider.DispatchAfter(1 << Math.Min(limitRetryCount, retryAttempCount), _retry, retryTag);
    }

    public void RetryAction() => Load(AdRequestSource.RequestFail);

    public void Reset() => retryAttempCount = 0;

    public void SetLoadStartTime() => context.lastLoadFailTimestamp = QelAdUtils.GetCurrentTimestamp();

    public void StartLookCheckAction()
    {
        if (!isInLooping) LoopCheckRetryAction();
    }

    public void LoopCheckRetryAction()
    {
        isInLooping = true;
        if (_conditions.TrueForAll(condition => condition.Match(context))) Load(AdRequestSource.EmptyPool);
        Provider.CancelDispatchByTag(_look, loopTag);
        Provider.DispatchAfter(LookEvery, _look, loopTag);
    }

    public void Destroy()
    {
        (retryAttempCount, isInLooping, context.lastLoadFailTimestamp) = (0, false, 0);
        Provider.CancelDispatchByTag(_retry, retryTag);
        Provider.CancelDispatchByTag(_look, loopTag);
    }

    private void Load(string source) => retryAction?.Invoke(context.AdTypeFindStrategy.GetUnitId(), context.AdType, source);

    public sealed class Builder(RetryPolicyContext context)
    {
        private readonly RetryPolicy _policy = new(context);

        public Builder SetMaxNumberOfRetries(int count)
        {
            _policy.limitRetryCount = count;
            return this;
        }

        public Builder SetRetryAction(Action<string, AdType, string> action)
        {
            _policy.retryAction = action;
            return this;
        }

        public Builder SetRetryConditions(List<RetryCondition> conditions)
        {
            _policy._conditions.AddRange(conditions);
            return this;
        }

        public RetryPolicy Build() => _policy;
    }
}
