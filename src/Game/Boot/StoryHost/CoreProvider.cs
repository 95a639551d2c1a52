namespace QuietPieces.Game.Boot;

/// <summary>The game's sounds, texts and messages for its story.</summary>
internal sealed class CoreProvider : ICoreProvider
{
    private readonly List<int> audioClipToke = [];

    public IReadOnlyDictionary<string, string> StreamFiles() => StreamFileHelper.GetConfig().RescueGame;

    public void ToggleBgm(bool enable)
    {
        if (enable) AudioManager.Instance.ResumeBGM();
        else AudioManager.Instance.PauseBGM();
    }

    public void PlayClickEffect(ClickSource clickSource) =>
        AudioManager.Instance.PlayWithKey(
            clickSource == ClickSource.Entrance ? AudioManager.zun_tab_click_audio : AudioManager.zun_button_click_audio);

    public void ShowClickMask(bool show)
    {
        if (show) FullScreenClickMask.Instance.Show();
        else FullScreenClickMask.Instance.Hide();
    }

    public string GetTextWithId(int id, string defaultValue) => QelLanguage.GetTextWithId(id, defaultValue);

    public void PlaySound(AudioClip? clip, bool loop, float volume)
    {
        int token = AudioManager.Instance.PlaySound(clip, loop: loop, volume: volume);
        if (!audioClipToke.Contains(token)) audioClipToke.Add(token);
    }

    public void StopSound(AudioClip? clip) => AudioManager.Instance.StopSound(clip);

    public void StopAllSound() => audioClipToke.ForEach(AudioManager.Instance.StopSound);

    public bool IsPlayAudio(AudioClip? clip) => AudioManager.Instance.InPlayingSound(clip);

    public void PlayVibration(bool strong) { }

    public bool SpineAudioInterrupt(int limitCount) => limitCount == -1 && SceneView.isInReplayMode;

    public void PromptNoNetwork() => PictureClickPromptHelper.GetPictureClickPrompt().PromptNoWifi();

    public void PromptFileFailed(string errorMessage, string resourceId) =>
        PictureClickPromptHelper.OnFileFailedPrompt(errorMessage, resourceId);
}
