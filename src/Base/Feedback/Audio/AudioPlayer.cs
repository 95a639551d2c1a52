/*
 * Hands each sound to a pooled worker and keeps track of it twice: by token in _workers, and by
 * clip in _countDictionary. Both records must change together, whether a sound ends by itself or
 * is stopped. Init has to build the pool before PlayAudio can fetch a worker from it. A natural
 * end comes back through the callback given to the worker; a stop skips that callback, so
 * StopAudio clears the records itself.
 */
namespace QuietPieces.Base.Feedback;

/// <summary>Plays sounds on pooled workers, at most four at a time of one clip, and one piece of music.</summary>
public sealed partial class AudioPlayer : Component
{
    public const int MaxAudioSource = 4;
    public const string PoolName = "AudioPlayerWorker";
    private const int PoolSize = 50;

    /// <summary>
    /// By clip key, with the oldest sound first in each list. A list stays when it is empty, so its
    /// count tells whether the clip plays.
    /// </summary>
    private readonly Dictionary<string, List<AudioPlayerWorker>> _countDictionary = [];
    private readonly Dictionary<int, AudioPlayerWorker> _workers = [];
    private int _nowToken;

    /// <summary>Off: every clip counts as missing.</summary>
    public bool isAudioOn { get; set; } = true;

    public static AudioPlayer Single() => SingletonObj.CreateIns<AudioPlayer>();

    /// <summary>Two clips may share a name, but never a number.</summary>
    public static string GetClipKey(AudioClip clip) => clip.Name + clip.Id.ToString(System.Globalization.CultureInfo.InvariantCulture);

    public void Init()
    {
        if (RecyclableManager.Instance.IsPoolExist(PoolName)) return;
        var template = new SceneObject(PoolName) { Active = false }.With<AudioSource>();
        RecyclableManager.Instance.InitObjectPool(PoolName, template, typeof(AudioPlayerWorker), PoolSize);
        RecyclableManager.Instance.WarmObjectPool(PoolName, PoolSize);
    }

    /// <summary>
    /// The first token is 1. After int.MaxValue - 1 it goes back to 0, so it doesn't overflow or
    /// become -1, which means "nothing plays".
    /// </summary>
    public int GetUniqueToken() => _nowToken = _nowToken == int.MaxValue - 1 ? 0 : _nowToken + 1;

    /// <summary>A token, or -1. A unique sound that plays already is left alone, without a callback.</summary>
    public int PlayAudio(AudioClip? clip, Action? finished = null, bool loop = false, float volume = 1, bool unique = false)
    {
        if (clip == null || !isAudioOn)
        {
            finished?.Invoke();
            return -1;
        }

        string key = GetClipKey(clip);
        if (!_countDictionary.TryGetValue(key, out var playing)) _countDictionary[key] = playing = [];
        if (unique && playing.Count > 0) return -1;
        if (loop && playing.Count > 0) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Lib, "Looping same audio!", FatalLevel.Normal);
        // The oldest of four makes room: its callback takes it out of the list, leaving three, and
        // the new sound is the fourth again. Its worker is back in the pool before one is fetched.
        if (playing.Count >= MaxAudioSource) playing[0].FinishPlayAudio();
        var worker = RecyclableManager.Instance.GetObject(PoolName, Owner)?.Get<AudioPlayerWorker>();
        if (worker is null)
        {
            finished?.Invoke();
            return -1;
        }

        int token = GetUniqueToken();
        _workers[token] = worker;
        playing.Add(worker);
        worker.PlayAudio(token, clip, volume, loop, ended =>
        {
            playing.Remove(ended);
            _workers.Remove(ended.token);
            finished?.Invoke();
        });
        return token;
    }

    /// <summary>The finished callback of a stopped sound never comes.</summary>
    public void StopAudio(int token)
    {
        // A token whose sound has ended is no longer here, so stopping it late does nothing.
        if (!_workers.Remove(token, out var worker)) return;
        // The clip must be read before the worker stops, which sets it to null.
        if (worker.audioClip is { } clip && _countDictionary.TryGetValue(GetClipKey(clip), out var playing)) playing.Remove(worker);
        worker.StopPlayAudio();
    }

    public void StopAudio(AudioClip? clip)
    {
        if (clip is null || !_countDictionary.TryGetValue(GetClipKey(clip), out var playing)) return;
        // Stopping doesn't call back into this list, so it can be walked without a copy. Calling
        // FinishPlayAudio here would change it during the loop.
        foreach (var worker in playing)
        {
            _workers.Remove(worker.token);
            worker.StopPlayAudio();
        }

        playing.Clear();
    }

    public bool IsPlayAudio(AudioClip? clip) => clip is not null && _countDictionary.TryGetValue(GetClipKey(clip), out var playing) && playing.Count > 0;
}
