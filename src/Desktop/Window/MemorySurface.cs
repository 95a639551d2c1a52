using SDL;
using SkiaSharp;

namespace QuietPieces.Desktop;

/// <summary>
/// Without a graphics card. A drawing is recorded first, then all cores paint it, each in bands of its own:
/// many times as fast as OpenGL in software, and without that driver's compiler in memory.
/// </summary>
internal sealed unsafe class MemorySurface : WindowSurface
{
    private const int BandHeight = 48;
    private readonly SDL_Window* _window;
    private readonly SKPictureRecorder _recorder = new();
    private readonly Action<int> _paintBand;
    private SKPicture? _drawing;
    private SKRectI _part;
    private SKImageInfo _info;
    private nint _pixels;
    private int _pitch;
    private bool _isPainted = true;

    public MemorySurface(SDL_Window* window)
    {
        _window = window;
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
        if (surface->pixels != _pixels) part = null;
        (_pixels, _pitch) = (surface->pixels, surface->pitch);
        _info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        _part = part ?? new SKRectI(0, 0, width, height);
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
        var part = new SDL_Rect { x = _part.Left, y = _part.Top, w = _part.Width, h = _part.Height };
        SDL3.SDL_UpdateWindowSurfaceRects(_window, &part, 1);
    }

    public override void Tidy(bool atRest)
    {
        // Smaller copies of pictures.
        if (atRest) SKGraphics.PurgeResourceCache();
    }

    public override void Dispose()
    {
        Renderer.InMemory = false;
        _recorder.Dispose();
    }

    private void Paint()
    {
        if (_isPainted) return;
        _isPainted = true;
        using (_drawing = _recorder.EndRecording()) Parallel.For(0, (_part.Height + BandHeight - 1) / BandHeight, _paintBand);
    }

    private void PaintBand(int band)
    {
        int top = _part.Top + band * BandHeight, height = Math.Min(BandHeight, _part.Bottom - top);
        using var surface = SKSurface.Create(_info.WithSize(_info.Width, height), _pixels + top * _pitch, _pitch);
        surface.Canvas.ClipRect(new SKRect(_part.Left, 0, _part.Right, height));
        surface.Canvas.Translate(0, -top);
        surface.Canvas.DrawPicture(_drawing);
    }
}
