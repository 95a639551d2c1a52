namespace QuietPieces.Base.Feedback;

/// <summary>Plays patterns of vibration on pooled workers.</summary>
public sealed class VibrationPlayer : Component
{
    public const string PoolName = "VibrationPlayerWorker";
    private const int PoolSize = 20;

    private readonly Dictionary<int, VibrationPlayerWorker> _workers = [];
    private VibrationObject? _defaultObject;
    private VibrationObject? _typeObject;
    private int _nowToken;

    public static VibrationPlayer Single() => SingletonObj.CreateIns<VibrationPlayer>();

    public void Init()
    {
        if (RecyclableManager.Instance.IsPoolExist(PoolName)) return;
        RecyclableManager.Instance.InitObjectPool(PoolName, new SceneObject(PoolName) { Active = false }, typeof(VibrationPlayerWorker), PoolSize);
        (_defaultObject, _typeObject) = (new VibrationObject(), new VibrationObject());
    }

    public int GetUniqueToken() => _nowToken = _nowToken == int.MaxValue - 1 ? 0 : _nowToken + 1;

    public int PlayVibration() => PlayVibration(_defaultObject);

    /// <summary>Typed plays share one pattern: within a frame the last type counts.</summary>
    public int PlayVibration(VibrationType type)
    {
        if (_typeObject is { } pattern) pattern.vibrations[0].vibrationType = type;
        return PlayVibration(_typeObject);
    }

    /// <summary>A token, or -1.</summary>
    public int PlayVibration(VibrationObject? pattern)
    {
        if (pattern is null || RecyclableManager.Instance.GetObject(PoolName, Owner)?.Get<VibrationPlayerWorker>() is not { } worker) return -1;
        int token = GetUniqueToken();
        _workers[token] = worker;
        worker.PlayVibrations(token, pattern, ended => _workers.Remove(ended));
        return token;
    }

    public void StopVibration(int token) => _workers.GetValueOrDefault(token)?.StopVibration();
}
