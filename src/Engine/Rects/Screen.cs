namespace QuietPieces.Engine;

/// <summary>The size of the virtual screen. Windows of any size show it whole.</summary>
public readonly record struct ScreenProfile(int Width, int Height, float Dpi)
{
    public static ScreenProfile Tablet => new(1536, 2048, 264);

    public static ScreenProfile Phone => new(1080, 1920, 440);
}

/// <summary>
/// The virtual screen: one canvas unit is one of its pixels, whatever the window's size. Screen points start at the bottom left.
/// World space has its origin in the middle, and the screen is 10 high there.
/// </summary>
public static class Screen
{
    private const float WorldHeight = 10;

    /// <summary>Height for each width. A window that is even taller shows the canvas in its middle.</summary>
    private const float Tallest = 16f / 9;
    private static ScreenProfile _profile = ScreenProfile.Tablet;
    private static Rect _told = new(0, 0, ScreenProfile.Tablet.Width, ScreenProfile.Tablet.Height);
    private static bool _isFullScreen;

    static Screen() => Statics.OnReset(Reset);

    public static int Width => _profile.Width;

    /// <summary>In a tall window more than <see cref="LeastHeight"/>.</summary>
    public static int Height { get; private set; } = ScreenProfile.Tablet.Height;

    /// <summary>The same in every window. What is saved is measured by it.</summary>
    public static int LeastHeight => _profile.Height;

    public static float Dpi => _profile.Dpi;

    /// <summary>How often the window got a new picture. A game at rest draws none.</summary>
    public static int Drawings { get; internal set; }

    /// <summary>Shows in the window where no image reaches.</summary>
    public static Color BarColor
    {
        get => field;
        set
        {
            field = value;
            Changes.Pending = true;
        }
    } = Color.Black;

    public static bool FullScreen
    {
        get => _isFullScreen;
        set
        {
            if (_isFullScreen == value) return;
            _isFullScreen = value;
            FullScreenChanged?.Invoke(value);
        }
    }

    /// <summary>Whether keys go to this window.</summary>
    public static bool HasFocus => AppEvents.Focused;

    /// <summary>The whole window in screen points. The canvas lies in its middle; a wide window goes on to both sides of it.</summary>
    public static Rect Window
    {
        get
        {
            if (WindowSize.X < 1 || WindowSize.Y < 1) return Whole;
            var (scale, left, top) = Fit(WindowSize.X, WindowSize.Y);
            // Less than a pixel is only the rounding of a window in the canvas's own shape.
            Vector2 margin = new(left < 1 ? 0 : left / scale, top < 1 ? 0 : top / scale);
            return Rect.FromCorners(-margin, new Vector2(Width, Height) + margin);
        }
    }

    /// <summary>How many of the window's pixels lie along one screen point.</summary>
    public static float PixelsPerPoint => WindowSize.X < 1 || WindowSize.Y < 1 ? 1 : Fit(WindowSize.X, WindowSize.Y).Scale;

    /// <summary>Comes at the beginning of the frame in which <see cref="Window"/> is another one.</summary>
    public static event Action? WindowChanged;

    public static Matrix3x2 WorldToScreen => new(Height / WorldHeight, 0, 0, Height / WorldHeight, Width / 2f, Height / 2f);

    /// <summary>Set by a host that has a window.</summary>
    internal static Action<bool>? FullScreenChanged { get; set; }

    /// <summary>In pixels, set by the host. Without one the window is as large as the canvas.</summary>
    internal static Vector2 WindowSize
    {
        get;
        set
        {
            field = value;
            FitHeight();
        }
    }

    internal static ScreenProfile Profile
    {
        get => _profile;
        set
        {
            _profile = value;
            FitHeight();
            Invalidate();
        }
    }

    private static Rect Whole => new(0, 0, Width, Height);

    /// <summary>The parent rectangle of root objects.</summary>
    internal static Rect RootRect => new(-Width / 2f, -Height / 2f, Width, Height);

    internal static Matrix3x2 RootToWorld => Matrix3x2.CreateScale(WorldHeight / Height);

    internal static Matrix3x2 WorldToRoot => Matrix3x2.CreateScale(Height / WorldHeight);

    public static Vector2 ToScreen(Vector2 world) => world * (Height / WorldHeight) + new Vector2(Width, Height) / 2;

    public static Vector2 ToWorld(Vector2 screen) => (screen - new Vector2(Width, Height) / 2) * (WorldHeight / Height);

    /// <summary>A screen point in a rectangle's own units, relative to its pivot. False where the rectangle has no extent to measure by.</summary>
    public static bool ToLocal(RectTransform r, Vector2 screen, out Vector2 local)
    {
        local = Vector2.Transform(ToWorld(screen), r.WorldToLocal);
        return r.WorldToLocal != default;
    }

    public static bool Contains(RectTransform r, Vector2 screen) => ToLocal(r, screen, out var local) && r.Rect.Contains(local);

    /// <summary>On the screen, as long as it isn't turned.</summary>
    public static Rect RectOf(RectTransform r) => Rect.FromCorners(ToScreen(Vector2.Transform(r.Rect.Min, r.LocalToWorld)), ToScreen(Vector2.Transform(r.Rect.Max, r.LocalToWorld)));

    /// <summary>How the canvas lies in a window of so many pixels.</summary>
    internal static (float Scale, float Left, float Top) Fit(float width, float height)
    {
        float scale = MathF.Min(width / Width, height / Height);
        return (scale, (width - Width * scale) / 2, (height - Height * scale) / 2);
    }

    /// <summary>What the system says of the window. It isn't asked for that in turn: it may speak of a wish before the last, and each answer would bring the next.</summary>
    internal static void SeeFullScreen(bool on) => _isFullScreen = on;

    internal static void TellWindow()
    {
        var now = Window;
        if (now == _told) return;
        _told = now;
        foreach (var hear in Delegate.EnumerateInvocationList(WindowChanged))
        {
            try
            {
                hear();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    /// <summary>A window that is taller than the canvas gets a taller canvas: lists show more, and the table is larger.</summary>
    private static void FitHeight()
    {
        int height = LeastHeight;
        // Less than a pixel on both sides is only the rounding of a window in the canvas's own shape.
        if (WindowSize is { X: >= 1, Y: >= 1 } && WindowSize.Y - WindowSize.X * height / Width >= 2)
        {
            height = Math.Max(height, (int)(Width * MathF.Min(Tallest, WindowSize.Y / WindowSize.X)));
        }

        if (height == Height) return;
        Height = height;
        Invalidate();
    }

    private static void Invalidate()
    {
        foreach (var root in Scene.Roots)
        {
            root.Transform.Invalidate();
            LayoutPass.SizeChanged(root);
        }
    }

    private static void Reset()
    {
        WindowChanged = null;
        _profile = ScreenProfile.Tablet;
        WindowSize = default;
        _told = Whole;
        BarColor = Color.Black;
        FullScreenChanged = null;
        FullScreen = false;
    }
}
