namespace QuietPieces.Story.Spare;

/// <summary>Effects that were drawn for another size of the canvas keep their share of it.</summary>
public sealed class UIParticleScale : Component
{
    private const float orginRootScalePad = 0.00488f;
    private const float orginRootScaleOrigin = 0.0052f;
    private const float OnPads = 0.94f;

    [Setting] public List<Particles> particleSystem = [];
    private readonly List<ScaleData> _recorded = [];

    protected override void OnAwake()
    {
        foreach (var particles in particleSystem) _recorded.Add(new ScaleData(particles.Transform, particles.Transform.LocalScale));
    }

    protected override void OnFirstFrame()
    {
        // The root canvas turns canvas units into world units.
        float root = Owner.GetInParents<Canvas>() is null ? 0 : 1 / Screen.WorldToScreen.M11;
        float factor = root == 0 ? 1 : _Global.IsPad ? root / orginRootScalePad * OnPads : root / orginRootScaleOrigin;
        foreach (var (transform, begin) in _recorded)
        {
            if (transform != null) transform.LocalScale = begin * factor;
        }
    }

    private readonly record struct ScaleData(RectTransform Transform, Vector2 BeginScale);
}
