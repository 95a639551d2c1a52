namespace QuietPieces.Base.Spare;

/// <summary>What a screen hides at its edges. A window hides nothing.</summary>
public static class SafeAreaUtil
{
    public static Vector2 GetScreenSize() => new(Screen.Width, Screen.Height);

    public static Edges GetSafeAreaInsets() => default;

    /// <summary>As fractions of the screen.</summary>
    public static Edges GetSafeAreaInsetsRatio() => default;
}
