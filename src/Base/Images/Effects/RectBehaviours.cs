namespace QuietPieces.Base.Images;

/// <summary>A component that works with its own rectangle.</summary>
public abstract class RectBehaviour : Component
{
    public RectTransform rectTransform => Transform;
}

/// <summary>A mesh effect that needs its rectangle, and the canvas that sorts it.</summary>
public abstract class RectMeshEffect : MeshEffect
{
    public RectTransform rectTransform => Transform;

    public Canvas? RootCanvas => FindRootCanvas(Owner);

    public static Canvas? FindRootCanvas(SceneObject obj)
    {
        for (var at = obj; at is not null; at = at.Parent)
        {
            if (at.Get<Canvas>() is { OverrideSorting: true } canvas) return canvas;
        }

        return null;
    }
}

/// <summary>Knows whether it is in the window, or close to it, and hears when that changes.</summary>
public abstract class ScreenRectBehaviour : RectBehaviour
{
    private const float Difference = 0.001f;
    private Vector2 _lowerLeft;
    private Vector2 _upperRight;
    private Vector2 _screenExtends;
    private Rect _window;
    private bool _inScreen;

    public bool InScreen => _inScreen;

    public abstract void OnScreenVisibleChange(bool inScreen);

    /// <summary>How far beyond the edge it still counts as visible.</summary>
    public abstract Vector2 GetScreenExtendOffset();

    protected override void OnEnable()
    {
        _screenExtends = GetScreenExtendOffset() + Vector2.One;
        Check();
    }

    protected override void OnFrame()
    {
        if (Check()) OnScreenVisibleChange(_inScreen);
    }

    private bool Check()
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        Transform.GetWorldCorners(corners);
        Vector2 low = corners[0], high = corners[2];
        var window = Screen.Window;
        if (IsClose(low, _lowerLeft) && IsClose(high, _upperRight) && window == _window) return false;
        (_lowerLeft, _upperRight, _window) = (low, high, window);
        Vector2 from = Screen.ToScreen(low), to = Screen.ToScreen(high);
        bool off = to.X < window.X - _screenExtends.X || to.Y < window.Y - _screenExtends.Y
            || from.X > window.Right + _screenExtends.X || from.Y > window.Top + _screenExtends.Y;
        if (off != _inScreen) return false;
        _inScreen = !off;
        return true;
    }

    private static bool IsClose(Vector2 a, Vector2 b) => MathF.Abs(a.X - b.X) <= Difference && MathF.Abs(a.Y - b.Y) <= Difference;
}
