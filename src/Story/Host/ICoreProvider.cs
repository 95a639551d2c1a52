namespace QuietPieces.Story;

/// <summary>What was clicked.</summary>
public enum ClickSource
{
    Entrance = 0,
    GuideEnter = 1,
    GuideClose = 2,
    ListEnter = 3,
    ListLock = 4,
    ListClose = 5,
    ItemLockArea = 6,
    LockGuideClose = 7,
    LockGuideContinue = 8,
    FinishedNice = 9,
    SceneBack = 10,
    SceneItem = 11,
    SceneItemBubble = 12,
}

/// <summary>Sounds, texts and what else the game has for its story.</summary>
public interface ICoreProvider
{
    /// <summary>Files of scenes that ship with the game: "101_a", and where it lies.</summary>
    IReadOnlyDictionary<string, string>? StreamFiles();

    void ToggleBgm(bool enable);

    void PlayClickEffect(ClickSource clickSource);

    /// <summary>Nothing can be clicked while it is shown.</summary>
    void ShowClickMask(bool show);

    string GetTextWithId(int id, string defaultValue);

    void PlaySound(AudioClip? clip, bool loop, float volume);

    void StopSound(AudioClip? clip);

    void StopAllSound();

    bool IsPlayAudio(AudioClip? clip);

    void PlayVibration(bool strong);

    /// <summary>Whether a sound that goes with a movement is heard once more and then no longer.</summary>
    bool SpineAudioInterrupt(int limitCount);

    /// <summary>Tells the player that there is no network.</summary>
    void PromptNoNetwork();

    /// <summary>Tells the player that a file couldn't be fetched.</summary>
    void PromptFileFailed(string errorMessage, string resourceId);
}
