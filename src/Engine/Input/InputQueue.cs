namespace QuietPieces.Engine;

/// <summary>Takes what the host reports between frames and delivers it at the start of the next one.</summary>
internal static class InputQueue
{
    public static void Deliver()
    {
    }

    /// <summary>The window lost its focus: whatever is held is let go, without a click.</summary>
    public static void Release()
    {
    }
}
