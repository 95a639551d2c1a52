namespace QuietPieces.Story;

/// <summary>Starts an effect of its template at a moment of the scene.</summary>
public sealed class ParticleTrigger : Component, IEventObserver
{
    [Setting] public List<ParticleParams> effects = [];

    public void OnEvent(SceneEvent sceneEvent, int itemId)
    {
        if (sceneEvent == SceneEvent.ItemLive && !Owner.ActiveInScene) return;
        foreach (var effect in effects)
        {
            if (effect.PlayOnEvent != sceneEvent) continue;
            if ((effect.target.Length == 0 ? Owner : Owner.Find(effect.target))?.Get<Particles>() is not { } particles) continue;
            particles.Owner.Active = true;
            particles.Play();
        }
    }
}
