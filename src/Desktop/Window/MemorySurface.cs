using SDL;
using SkiaSharp;

namespace QuietPieces.Desktop;

/// <summary>
/// Without a graphics card. A drawing is recorded first, then all cores paint it, each in bands of its own:
/// many times as fast as OpenGL in software, and without that driver's compiler in memory.
/// </summary>
internal sealed unsafe class MemorySurface : WindowSurface
{
    private readonly SDL_Window* _window;
    private readonly SKPictureRecorder _recorder = new();
    private readonly Painters _painters = new();
    private readonly SKSurface?[] _surfaces;
    private readonly Action<int, int> _paintBand;
    private readonly Bands _bands;
    private readonly List<SDL_Rect> _parts = [];
    private SKPicture? _drawing;
    private SKImageInfo _info;

    /// <summary>The window's own pixels, until the next event.</summary>
    private SDL_Surface* _shown;
    private nint _shownPixels;

    /// <summary>Where the window holds its colours in another way than Skia, they are painted here and then copied.</summary>
    private SDL_Surface* _own;
    private nint _pixels;
    private int _pitch;
    private bool _isPainted = true;

    public MemorySurface(SDL_Window* window)
    {
        _window = window;
        _surfaces = new SKSurface?[_painters.Count];
        _bands = new Bands(_painters.Count);
        _paintBand = PaintBand;
        Renderer.InMemory = true;
    }

    /// <summary>Before the window is made. SDL would hand the pixels to OpenGL, except where a window takes them itself.</summary>
    public static void Prepare()
    {
        if (SDL3.SDL_GetCurrentVideoDriver() is "x11" or "windows") SDL3.SDL_SetHint(SDL3.SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    }

    public override SKCanvas? Begin(int width, int height, ref SKRectI? part)
    {
        _shown = SDL3.SDL_GetWindowSurface(_window);
        if (_shown is null || _shown->w != width || _shown->h != height) return null;
        if (_shown->pixels != _shownPixels || _info.Width != width || _info.Height != height)
        {
            part = null;
            _info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
            SDL3.SDL_DestroySurface(_own);
            bool fits = _shown->format is SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888;
            _own = fits ? null : SDL3.SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            var painted = fits ? _shown : _own;
            if (painted is null) return null;
            (_shownPixels, _pixels, _pitch) = (_shown->pixels, painted->pixels, painted->pitch);
            for (int i = 0; i < _surfaces.Length; i++)
            {
                _surfaces[i]?.Dispose();
                _surfaces[i] = SKSurface.Create(_info, _pixels, _pitch);
            }
        }

        _bands.Clear();
        if (part is null) _bands.Add(new SKRectI(0, 0, width, height));
        else foreach (var one in Renderer.ChangedParts) _bands.Add(one);
        _isPainted = false;
        return _recorder.BeginRecording(new SKRect(0, 0, width, height), useRTree: true);
    }

    public override void Read(SKBitmap into)
    {
        Paint();
        using var pixels = new SKPixmap(_info, _pixels, _pitch);
        pixels.ReadPixels(into.Info, into.GetPixels(), into.RowBytes);
    }

    public override void Show()
    {
        Paint();
        _parts.Clear();
        foreach (var part in _bands.Parts)
        {
            var place = new SDL_Rect { x = part.Left, y = part.Top, w = part.Width, h = part.Height };
            _parts.Add(place);
            if (_own is not null) SDL3.SDL_BlitSurface(_own, &place, _shown, &place);
        }

        fixed (SDL_Rect* parts = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_parts)) SDL3.SDL_UpdateWindowSurfaceRects(_window, parts, _parts.Count);
    }

    public override void Dispose()
    {
        Renderer.InMemory = false;
        _painters.Dispose();
        _recorder.Dispose();
        foreach (var surface in _surfaces) surface?.Dispose();
        SDL3.SDL_DestroySurface(_own);
    }

    private void Paint()
    {
        if (_isPainted) return;
        _isPainted = true;
        using (_drawing = _recorder.EndRecording()) _painters.Paint(_bands.Count, _paintBand);
    }

    private void PaintBand(int painter, int band)
    {
        var canvas = _surfaces[painter]!.Canvas;
        int saved = canvas.Save();
        canvas.ClipRect(_bands[band], SKClipOperation.Intersect, antialias: false);
        canvas.DrawPicture(_drawing);
        canvas.RestoreToCount(saved);
    }
}
