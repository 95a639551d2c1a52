using SDL;

namespace QuietPieces.Desktop;

/// <summary>The computer's camera. Its pictures arrive on a thread of the window library and are fetched here once a frame.</summary>
internal sealed unsafe class DesktopCamera : ICamera
{
    private const int WidestPicture = 1920;
    private SDL_Camera* _camera;

    private DesktopCamera(SDL_Camera* camera) => _camera = camera;

    /// <summary>Cameras come and go, so this asks anew each time.</summary>
    public static bool IsThere => IsAllowedToAsk && Find() is not null;

    public CameraState State => SDL3.SDL_GetCameraPermissionState(_camera) switch
    {
        SDL_CameraPermissionState.SDL_CAMERA_PERMISSION_STATE_APPROVED => CameraState.Ready,
        SDL_CameraPermissionState.SDL_CAMERA_PERMISSION_STATE_DENIED => CameraState.Refused,
        _ => CameraState.Waiting,
    };

    /// <summary>macOS ends programs that ask for the camera without having named it among what they need.</summary>
    private static bool IsAllowedToAsk
    {
        get
        {
            if (!OperatingSystem.IsMacOS()) return true;
            string list = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "..", "Info.plist"));
            return File.Exists(list) && File.ReadAllText(list).Contains("NSCameraUsageDescription", StringComparison.Ordinal);
        }
    }

    /// <summary>Null while another program has it.</summary>
    public static DesktopCamera? Open()
    {
        if (!IsAllowedToAsk || Find() is not { } id) return null;
        var wanted = Best(id);
        var camera = SDL3.SDL_OpenCamera(id, &wanted);
        if (camera is not null) return new DesktopCamera(camera);
        Log.Warning($"The camera can't be opened: {SDL3.SDL_GetError()}");
        return null;
    }

    public Texture? TakePicture()
    {
        if (_camera is null) return null;
        ulong moment;
        var frame = SDL3.SDL_AcquireCameraFrame(_camera, &moment);
        if (frame is null) return null;
        var pixels = new PixelBuffer(frame->w, frame->h);
        for (int y = 0; y < frame->h; y++)
        {
            var row = pixels.Row(y);
            new ReadOnlySpan<Color32>((byte*)frame->pixels + (long)y * frame->pitch, frame->w).CopyTo(row);
        }

        SDL3.SDL_ReleaseCameraFrame(_camera, frame);
        return pixels.ToTexture();
    }

    public void Dispose()
    {
        if (_camera is null) return;
        SDL3.SDL_CloseCamera(_camera);
        _camera = null;
    }

    /// <summary>The one that looks at the player, or else the first.</summary>
    private static SDL_CameraID? Find()
    {
        if (!SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_CAMERA)) return null;
        using var all = SDL3.SDL_GetCameras();
        if (all is null || all.Count == 0) return null;
        for (int i = 0; i < all.Count; i++)
        {
            if (SDL3.SDL_GetCameraPosition(all[i]) == SDL_CameraPosition.SDL_CAMERA_POSITION_FRONT_FACING) return all[i];
        }

        return all[0];
    }

    /// <summary>The largest pictures that are still quick, in our own order of colours.</summary>
    private static SDL_CameraSpec Best(SDL_CameraID id)
    {
        var best = new SDL_CameraSpec { width = 1280, height = 720, framerate_numerator = 30, framerate_denominator = 1 };
        using var offered = SDL3.SDL_GetCameraSupportedFormats(id);
        long most = 0;
        for (int i = 0; offered is not null && i < offered.Count; i++)
        {
            var one = offered[i];
            long pixels = (long)one.width * one.height;
            if (one.width > WidestPicture || one.framerate_numerator < 15 * one.framerate_denominator || pixels <= most) continue;
            (best, most) = (one, pixels);
        }

        (best.format, best.colorspace) = (SDL3.SDL_PIXELFORMAT_RGBA32, SDL_Colorspace.SDL_COLORSPACE_SRGB);
        return best;
    }
}
