namespace QuietPieces.Base.Spare;

/// <summary>Keeps particles as large on every canvas as they were designed.</summary>
public sealed class ParticleSystemScaleMonoUtil : Component
{
    /// <summary>A canvas unit in the world, on the screens that the effects were made for.</summary>
    private const float orginRootScalePad = 0.00488f, orginRootScaleOrigin = 0.0052f;
    [Setting] public bool isAutoInit = true;
    [Setting] public bool isAutoChangeScale = true;
    [Setting] public bool notLessThanOne;
    [Setting] public List<Particles> particleSystem = [];
    private readonly List<(RectTransform Transform, Vector2 BeginScale)> _scaleDatas = [];

    public void Init()
    {
        _scaleDatas.Clear();
        foreach (var particles in particleSystem) _scaleDatas.Add((particles.Transform, particles.Transform.LocalScale));
    }

    public void ChangeScale()
    {
        float scale = GetScaleOffset();
        foreach (var (transform, begin) in _scaleDatas)
        {
            if (transform != null) transform.LocalScale = begin * scale;
        }
    }

    /// <summary>Of the nearest canvas above.</summary>
    public float GetScaleOffset()
    {
        float scale = Owner.GetInParents<Canvas>() is { } canvas ? canvas.Transform.LocalToWorld.M11 / (_Global.IsPad ? orginRootScalePad : orginRootScaleOrigin) : 1;
        return notLessThanOne ? MathF.Max(1, scale) : scale;
    }

    protected override void OnAwake()
    {
        if (!isAutoInit) return;
        Init();
        if (isAutoChangeScale) ChangeScale();
    }
}
