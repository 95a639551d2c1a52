/*
 * Plays those sounds of targetAudio whose PlayOnEvent matches the event passed to OnEvent. An
 * ItemLive that arrives while the owner is inactive is only remembered, and OnEnable then passes
 * it to OnEvent again. Disabling stops the sounds once ItemLive has been handled, and destroying
 * stops them in any case.
 */
namespace QuietPieces.Story.Spare;

/// <summary>Plays sounds at moments of the scene. What becomes visible with its item waits for that, and speaks up once.</summary>
public sealed class AudioTrigger : Component, IEventObserver
{
    [Setting] public List<AudioParams>? targetAudio;
    private bool _itemLiveTriggered;
    private bool _itemLiveWaiting;

    public void OnEvent(SceneEvent sceneEvent, int itemId)
    {
        if (targetAudio is null) return;
        if (sceneEvent == SceneEvent.ItemLive)
        {
            if (!Owner.ActiveInScene)
            {
                _itemLiveWaiting = true;
                return;
            }

            if (_itemLiveTriggered) return;
            _itemLiveTriggered = true;
        }

        var core = MainStoryRepository.CoreProvider;
        foreach (var sound in targetAudio)
        {
            if (sound.PlayOnEvent != sceneEvent || sound.target is not { } clip) continue;
            // Times is no repeat count: 3 plays a sound once per event, as 1 does, and 0 keeps it
            // silent. A loop that is already playing isn't started a second time.
            if (!sound.Loop && sound.Times >= 1) core.PlaySound(clip, false, sound.VolumeNormalize);
            else if (sound.Loop && !core.IsPlayAudio(clip)) core.PlaySound(clip, true, sound.VolumeNormalize);
        }
    }

    protected override void OnEnable()
    {
        if (!_itemLiveWaiting) return;
        _itemLiveWaiting = false;
        // The id can be 0 because OnEvent doesn't read it.
        OnEvent(SceneEvent.ItemLive, 0);
    }

    protected override void OnDisable()
    {
        if (_itemLiveTriggered) StopAll();
    }

    protected override void OnDestroy() => StopAll();

    private void StopAll()
    {
        foreach (var sound in targetAudio ?? [])
        {
            if (sound.target is { } clip) MainStoryRepository.CoreProvider.StopSound(clip);
        }
    }
}
