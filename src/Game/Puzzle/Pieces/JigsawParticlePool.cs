namespace QuietPieces.Game.Puzzle;

/// <summary>Bursts of light. Each comes back by itself once it has burnt out.</summary>
public sealed class JigsawParticlePool : ObjectPool<Particles?>
{
    private SceneObject? _prefab;

    public JigsawParticlePool(int size) => MaxSize = size;

    public void Init(SceneObject? template) => _prefab = template;

    public override void Clear()
    {
        base.Clear();
        _prefab = null;
    }

    /// <summary>Nothing without a template.</summary>
    protected override Particles? Factory()
    {
        if (_prefab == null || _prefab.Clone().Get<Particles>() is not { } particles) return null;
        particles.Stopped += () => Back(particles);
        return particles;
    }

    protected override void OnRentItem(Particles? item)
    {
        if (item != null) item.Owner.Active = true;
    }

    protected override void OnBackItem(Particles? item)
    {
        if (item == null) return;
        item.Clear();
        item.Owner.SetParent(null);
        item.Owner.Active = false;
    }

    protected override void DestroyItem(Particles? item)
    {
        if (item != null) item.Owner.Destroy();
    }
}
