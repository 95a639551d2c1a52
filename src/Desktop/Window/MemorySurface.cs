using SDL;
using SkiaSharp;

namespace QuietPieces.Desktop;

/// <summary>
/// Without a graphics card. A drawing is recorded first, then all cores paint it, each in bands of its own:
/// many times as fast as OpenGL in software, and without that driver's compiler in memory.
/// </summary>
internal sealed unsafe class MemorySurface : WindowSurface
{
    private const int LowestBand = 12;
    private const int HighestBand = 48;
    private readonly SDL_Window* _window;
    private readonly SKPictureRecorder _recorder = new();
    private readonly Painters _painters = new();
    private readonly SKSurface?[] _surfaces;
    private readonly Action<int, int> _paintBand;
    private readonly List<SDL_Rect> _parts = [];
    private readonly List<SKRectI> _bands = [];
    private SKPicture? _drawing;
    private SKImageInfo _info;
    private nint _pixels;
    private int _pitch;
    private bool _isPainted = true;

    public MemorySurface(SDL_Window* window)
    {
        _window = window;
        _surfaces = new SKSurface?[_painters.Count];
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
        var surface = SDL3.SDL_GetWindowSurface(_window);
        if (surface is null || surface->w != width || surface->h != height) return null;
        if (surface->pixels != _pixels || _info.Width != width || _info.Height != height)
        {
            part = null;
            (_pixels, _pitch) = (surface->pixels, surface->pitch);
            _info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
            for (int i = 0; i < _surfaces.Length; i++)
            {
                _surfaces[i]?.Dispose();
                _surfaces[i] = SKSurface.Create(_info, _pixels, _pitch);
            }
        }

        _parts.Clear();
        _bands.Clear();
        if (part is null) Add(new SKRectI(0, 0, width, height));
        else foreach (var one in Renderer.ChangedParts) Add(one);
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
        fixed (SDL_Rect* parts = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_parts)) SDL3.SDL_UpdateWindowSurfaceRects(_window, parts, _parts.Count);
    }

    public override void Tidy(bool atRest)
    {
        // Smaller copies of pictures.
        if (atRest) SKGraphics.PurgeResourceCache();
    }

    public override void Dispose()
    {
        Renderer.InMemory = false;
        _painters.Dispose();
        _recorder.Dispose();
        foreach (var surface in _surfaces) surface?.Dispose();
    }

    private void Add(SKRectI part)
    {
        _parts.Add(new SDL_Rect { x = part.Left, y = part.Top, w = part.Width, h = part.Height });
        int height = Math.Clamp((part.Height + _painters.Count - 1) / _painters.Count, LowestBand, HighestBand);
        for (int top = part.Top; top < part.Bottom; top += height) _bands.Add(new SKRectI(part.Left, top, part.Right, Math.Min(part.Bottom, top + height)));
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
