namespace QuietPieces.Story.Spare;

/// <summary>Plays sounds at named moments of a person's movements.</summary>
public sealed class SpineAudioPlayer : Component
{
    [Setting] public List<SpineAudioParams> targetAudio = [];
    private int[] _left = [];

    protected override void OnFirstFrame()
    {
        // Counted here: the list is shared with the template.
        _left = [.. targetAudio.Select(static a => a.LimitCount)];
        if (Owner.Get<Puppet>() is { } puppet) puppet.MomentCame += OnMoment;
    }

    protected override void OnDestroy()
    {
        foreach (var sound in targetAudio)
        {
            if (sound.target is { } clip) MainStoryRepository.CoreProvider.StopSound(clip);
        }
    }

    private void OnMoment(string name)
    {
        var core = MainStoryRepository.CoreProvider;
        for (int i = 0; i < _left.Length; i++)
        {
            var sound = targetAudio[i];
            if (sound.eventName != name || sound.target is not { } clip) continue;
            if (core.SpineAudioInterrupt(_left[i])) _left[i] = 0;
            else if (_left[i] == 0) continue;
            else if (_left[i] > 0) _left[i]--;
            MainStoryLog.Log($"{clip.Name} at {sound.VolumeNormalize}");
            core.PlaySound(clip, false, 1);
        }
    }
}
