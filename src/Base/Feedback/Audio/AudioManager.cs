namespace QuietPieces.Base.Feedback;

/// <summary>Where the music may begin.</summary>
public enum AudioPlayOpportunity
{
    AppEntrance = 0,
    CorePlay = 1,
}

/// <summary>Sounds and music as pages know them: by key, under the player's switches.</summary>
public sealed partial class AudioManager : Singleton<AudioManager>
{
    private readonly Dictionary<string, AudioClip> _audioClips = [];
    private AudioPlayOpportunity _shouldPlayOpportunity = AudioPlayOpportunity.AppEntrance;
    private float _musicVolume = 1;
    private float _soundVolume = 1;
    private bool _isMusicOn;
    private bool _isSoundOn;
    private bool _isConfigured;

    public AudioManager() => AudioPlayer.Single().Init();

    /// <summary>What is loaded, by key.</summary>
    public IReadOnlyDictionary<string, AudioClip> AudioClips => _audioClips;

    /// <summary>The finished callback is for sounds; music has no end.</summary>
    public void PlayWithKey(string key, bool isBgm = false, Action? finished = null, bool unique = false)
    {
        var clip = _audioClips.GetValueOrDefault(key);
        if (isBgm) PlayBGM(clip);
        else PlaySound(clip, finished, unique: unique);
    }

    /// <summary>A token to stop it, or -1. Where nothing may sound, finished is called at once.</summary>
    public int PlaySound(AudioClip? clip, Action? finished = null, bool loop = false, float volume = 1, bool unique = false)
    {
        Configure();
        if (_isSoundOn && clip != null && IsPlayerSoundOn()) return AudioPlayer.Single().PlayAudio(clip, finished, loop, _soundVolume * volume, unique);
        finished?.Invoke();
        return -1;
    }

    public void PlayBGM(AudioClip? clip)
    {
        Configure();
        if (_isMusicOn && clip != null && IsPlayerMusicOn()) AudioPlayer.Single().PlayBgm(clip, _musicVolume, loop: true);
    }

    public void PlayJigsawBGM(string key, AudioPlayOpportunity opportunity)
    {
        if (ShouldOpportunityPlay(opportunity)) PlayBGM(_audioClips.GetValueOrDefault(key));
    }

    public bool ShouldOpportunityPlay(AudioPlayOpportunity opportunity)
    {
        Configure();
        return opportunity == _shouldPlayOpportunity;
    }

    public bool CheckIsHaveClipByKey(string key) => _audioClips.ContainsKey(key);

    public bool InPlayingSound(AudioClip? clip) => AudioPlayer.Single().IsPlayAudio(clip);

    public void StopSound(int token) => AudioPlayer.Single().StopAudio(token);

    public void StopSound(AudioClip? clip) => AudioPlayer.Single().StopAudio(clip);

    public void PauseBGM() => AudioPlayer.Single().PauseBgm();

    public void ResumeBGM() => AudioPlayer.Single().ResumeBgm();

    public void StopBGM() => AudioPlayer.Single().StopBgm();

    public bool IsPlayerSoundOn() => UserInfoManager.IsSoundOpen();

    public bool IsPlayerMusicOn() => UserInfoManager.IsMusicOpen();

    public void SetSoundSwitch(bool on) => UserInfoManager.SetSoundSwitch(on);

    public void SetMusicSwitch(bool on) => UserInfoManager.SetMusicSwitch(on);

    /// <summary>The remote switches count for the whole run. A sound before the tables are ready must not fix them at "off".</summary>
    private void Configure()
    {
        if (_isConfigured || !QelXMaster.IsInitializeFinished) return;
        _isConfigured = true;
        (_isMusicOn, _musicVolume) = (ConfigPM.Switch.music_switch, ConfigPM.ParamFloat.music_volume);
        (_isSoundOn, _soundVolume) = (ConfigPM.Switch.sound_switch, ConfigPM.ParamFloat.sound_volume);
        _shouldPlayOpportunity = QelXMaster.GameConfigBoolValue("coreplay_music_switch") ? AudioPlayOpportunity.CorePlay : AudioPlayOpportunity.AppEntrance;
    }
}
