using SDL;
using SkiaSharp;

namespace QuietPieces.Desktop;

/// <summary>OpenGL, for a graphics card.</summary>
internal sealed unsafe class GlSurface : WindowSurface
{
    private const uint Rgba8 = 0x8058;
    private const long CardMemory = 192L << 20;
    private const int UnusedMs = 1000;
    private const int LookEveryMs = 250;
    private static readonly string[] SlowRenderers = ["llvmpipe", "softpipe", "swrast", "software", "basic render"];
    private static readonly SKPaint Copy = new() { BlendMode = SKBlendMode.Src };
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _state;
    private readonly GRContext _context;
    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;

    /// <summary>The last picture, for when only a part of it changes. What lies in the window's own buffers after they were swapped is unknown.</summary>
    private SKSurface? _last;
    private bool _drawsLast;
    private bool _isLastOld;
    private long _looked;

    private GlSurface(SDL_Window* window, SDL_GLContextState* state, GRContext context)
    {
        _window = window;
        _state = state;
        _context = context;
        context.SetResourceCacheLimit(CardMemory);
        Renderer.Card = context;
    }

    public static void Prepare()
    {
        SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL3.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
    }

    /// <summary>Without a look at the driver: one that has no card takes 60 MB just for being asked.</summary>
    public static bool MayBeFast =>
        !OperatingSystem.IsLinux() || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg") || (Directory.Exists("/dev/dri") && Directory.EnumerateFiles("/dev/dri", "renderD*").Any());

    /// <summary>Null where there is no OpenGL, or only one that the processor plays.</summary>
    public static GlSurface? Make(SDL_Window* window, bool evenSlow)
    {
        var state = SDL3.SDL_GL_CreateContext(window);
        if (state is null) return null;
        if (!evenSlow && IsSlow())
        {
            SDL3.SDL_GL_DestroyContext(state);
            return null;
        }

        SDL3.SDL_GL_SetSwapInterval(1);
        // Skia must not find a second way to the card where SDL took the first.
        var gl = GRGlInterface.Create(static name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL3.SDL_GL_GetProcAddress(name));
        var context = gl is null ? null : GRContext.CreateGl(gl);
        if (context is not null) return new GlSurface(window, state, context);
        SDL3.SDL_GL_DestroyContext(state);
        return null;
    }

    private static bool IsSlow()
    {
        const uint renderer = 0x1F01;
        var ask = (delegate* unmanaged<uint, sbyte*>)SDL3.SDL_GL_GetProcAddress("glGetString");
        string name = ask is null ? "" : new string(ask(renderer));
        return SlowRenderers.Any(slow => name.Contains(slow, StringComparison.OrdinalIgnoreCase));
    }

    public override SKCanvas? Begin(int width, int height, ref SKRectI? part)
    {
        if (_surface is null || _target!.Width != width || _target.Height != height)
        {
            Forget();
            _surface?.Dispose();
            _target?.Dispose();
            _target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
            _surface = SKSurface.Create(_context, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }

        _drawsLast = part is not null;
        if (part is null)
        {
            _isLastOld = true;
            return _surface?.Canvas;
        }

        if (_last is null || _isLastOld) part = null;
        _isLastOld = false;
        _last ??= SKSurface.Create(_context, budgeted: false, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        return _last?.Canvas;
    }

    public override void Read(SKBitmap into)
    {
        using var image = _surface!.Snapshot();
        image.ReadPixels(into.Info, into.GetPixels(), into.RowBytes, 0, 0);
    }

    public override void Show()
    {
        if (_drawsLast) _surface!.Canvas.DrawSurface(_last, 0, 0, Copy);
        _context.Flush(submit: true, synchronous: false);
        SDL3.SDL_GL_SwapWindow(_window);
        // Pages that fade are drawn on sheets as large as the window: 100 MB after each change of page.
        if (Environment.TickCount64 - _looked < LookEveryMs) return;
        _looked = Environment.TickCount64;
        _context.PurgeUnusedResources(UnusedMs);
    }

    public override void Tidy(bool atRest)
    {
        Forget();
        _context.PurgeUnusedResources(UnusedMs);
        // Copies that were made on the way to the card.
        if (atRest) SKGraphics.PurgeResourceCache();
    }

    public override void Dispose()
    {
        Renderer.Card = null;
        Forget();
        _surface?.Dispose();
        _target?.Dispose();
        _context.AbandonContext(releaseResources: true);
        SDL3.SDL_GL_DestroyContext(_state);
    }

    private void Forget()
    {
        _last?.Dispose();
        _last = null;
    }
}
