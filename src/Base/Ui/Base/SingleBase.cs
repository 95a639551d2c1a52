namespace QuietPieces.Base.Ui;

/// <summary>A manager that lives as a component and may need several frames to get ready.</summary>
public abstract class SingleBase : Component
{
    private const float SlowStep = 0.1f;
    protected static readonly List<SingleBase> listSingle = [];
    protected static SceneObject? singleRoot;
    protected Action? initComplete;
    private static float deltaTime;

    static SingleBase() => Statics.OnReset(static () =>
    {
        listSingle.Clear();
        (singleRoot, deltaTime) = (null, 0);
    });

    public bool inited { get; protected set; }

    public bool initing { get; protected set; }

    public static void DisposeAll()
    {
        foreach (var single in listSingle.ToArray())
        {
            if (single != null) single.Dispose();
        }
    }

    /// <summary>Once a frame; the slow step comes about ten times a second.</summary>
    public static void BaseUpdate()
    {
        deltaTime += Clock.Delta;
        bool slow = deltaTime > SlowStep;
        // By number: a step may be the first to need another manager.
        for (int i = 0; i < listSingle.Count; i++)
        {
            var single = listSingle[i];
            if (single == null) continue;
            single.DoUpdate();
            if (slow) single.DoUpdate100(SlowStep);
        }

        if (slow) deltaTime -= SlowStep;
    }

    public virtual void Init(Action? complete) => (initComplete, inited, initing) = (complete, false, true);

    protected virtual void DoUpdate() { }

    protected virtual void DoUpdate100(float seconds) { }

    public virtual SingleBase Dispose()
    {
        inited = initing = false;
        return this;
    }
}

/// <summary>The one object of such a manager, made at its first use.</summary>
public abstract class SingleMono<T> : SingleBase where T : SingleMono<T>, new()
{
    private static T? _instance;

    static SingleMono() => Statics.OnReset(() => _instance = null);

    public static T instance
    {
        get
        {
            if (_instance != null) return _instance;
            if (singleRoot == null) singleRoot = GOEnhance.CreateDontDestroy("RootSingle");
            _instance = new SceneObject(typeof(T).Name, singleRoot).Add<T>();
            listSingle.Add(_instance);
            return _instance;
        }
    }
}

public static class GOEnhance
{
    /// <summary>An object that no page takes along when it closes.</summary>
    public static SceneObject CreateDontDestroy(string? name) => new(name ?? "");
}
