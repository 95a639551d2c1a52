/*
 * Plays a bundle's number-named textures as a film, on a clock that OnFrame advances. Play reads
 * the bundle without a null check, so it has to wait for PrepareCompleted. From then on OnFrame
 * keeps a short queue of loads filled, shows their results in order and raises Started at the
 * first picture and LoopPointReached after the last. The component owns the bundle and the shown
 * picture until OnDestroy.
 */
namespace QuietPieces.Story;

/// <summary>Plays numbered pictures out of a bundle, with one sound if there is one. Only the next few are in memory.</summary>
public sealed class FilmPlayer : Component
{
    private const float PicturesPerSecond = 12;
    private const int Ahead = 4;
    private readonly Queue<Task<Texture?>> _coming = new();
    private Bundle? _film;
    private List<string> _names = [];
    private Texture? _shown;
    private AudioSource? _sound;
    private float _time;
    /// <summary>
    /// Indexes into _names: the next picture to request, and the last one taken from the queue, -1
    /// before the first.
    /// </summary>
    private int _next, _last;
    private bool _plays;

    /// <summary>It can play.</summary>
    public event Action? PrepareCompleted;

    public event Action? Started;

    public event Action? LoopPointReached;

    public event Action<string>? ErrorReceived;

    public Texture? Texture => _shown;

    public async Task Prepare(string path, byte key)
    {
        try
        {
            Prepare(await Bundle.OpenAsync(new AbFileStream(path, key, FileMode.Open, FileAccess.Read)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            ErrorReceived?.Invoke(e.Message);
        }
    }

    /// <summary>The film is the player's from now on.</summary>
    public void Prepare(Bundle? film)
    {
        // Opening can outlast the component; its OnDestroy would then no longer close this bundle.
        if (!this.Alive())
        {
            film?.Close(destroyAssets: true);
            return;
        }

        _film = film;
        // Sorted as numbers, so "10" follows "9" and not "1"; "sound" drops out here.
        _names = [.. (film?.Names ?? []).Where(static n => int.TryParse(n, out _))
            .OrderBy(static n => int.Parse(n, System.Globalization.CultureInfo.InvariantCulture))];
        if (_names.Count == 0) ErrorReceived?.Invoke("no film");
        else PrepareCompleted?.Invoke();
    }

    public void Play()
    {
        _plays = true;
        (_time, _next, _last) = (0, 0, -1);
        if (_film!.Load<AudioClip>("sound") is { } clip)
        {
            _sound = Owner.Add<AudioSource>();
            (_sound.Clip, _sound.Volume) = (clip, UserInfoManager.IsSoundOpen() ? 1 : 0);
            _sound.Play();
        }
    }

    public void Stop()
    {
        _plays = false;
        _sound?.Stop();
    }

    protected override void OnFrame()
    {
        if (!_plays) return;
        while (_coming.Count < Ahead && _next < _names.Count) _coming.Enqueue(_film!.LoadAsync<Texture>(_names[_next++]));
        // At 0.5 seconds this is 6. A late film catches up by one picture a frame and skips none.
        int wanted = (int)(_time * PicturesPerSecond);
        // The film waits for a picture that isn't there yet.
        if (wanted > _last && _coming.TryPeek(out var coming))
        {
            // Returning before _time grows is what holds the clock.
            if (!coming.IsCompleted) return;
            _coming.Dequeue();
            Show(coming.Result);
            if (_last++ < 0) Started?.Invoke();
        }

        _time += Clock.Delta;
        // The last picture keeps its full time too: 24 pictures end at 2 seconds.
        if (_last < _names.Count - 1 || _time * PicturesPerSecond < _names.Count) return;
        Stop();
        LoopPointReached?.Invoke();
    }

    protected override void OnDestroy()
    {
        _shown?.Dispose();
        _film?.Close(destroyAssets: true);
    }

    private void Show(Texture? picture)
    {
        if (picture is null) return;
        // Disposed only after the image has its successor.
        var before = _shown;
        _shown = picture;
        if (Owner.Get<RawImage>() is { } image) image.Texture = picture;
        before?.Dispose();
    }
}
