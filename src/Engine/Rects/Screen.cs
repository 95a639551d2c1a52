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
    private static ScreenProfile _profile = ScreenProfile.Tablet;

    static Screen() => Statics.OnReset(Reset);

    public static int Width => _profile.Width;

    public static int Height => _profile.Height;

    public static float Dpi => _profile.Dpi;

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
        get => field;
        set
        {
            if (field == value) return;
            field = value;
            FullScreenChanged?.Invoke(value);
        }
    }

    public static Matrix3x2 WorldToScreen => new(Height / WorldHeight, 0, 0, Height / WorldHeight, Width / 2f, Height / 2f);

    /// <summary>Set by a host that has a window.</summary>
    internal static Action<bool>? FullScreenChanged { get; set; }

    internal static ScreenProfile Profile
    {
        get => _profile;
        set
        {
            _profile = value;
            foreach (var root in Scene.Roots) root.Transform.Invalidate();
        }
    }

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

    private static void Reset()
    {
        _profile = ScreenProfile.Tablet;
        BarColor = Color.Black;
        FullScreenChanged = null;
        FullScreen = false;
    }
}
