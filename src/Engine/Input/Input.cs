namespace QuietPieces.Engine;

/// <summary>Pointer and keys as they are in this frame.</summary>
public static class Input
{
    public static int Touches => throw new NotImplementedException();

    public static Vector2 Pointer => throw new NotImplementedException();

    public static bool Held => throw new NotImplementedException();

    public static bool Scrolling => throw new NotImplementedException();

    public static bool MultiTouch { get; set; } = true;

    /// <summary>Set while a field wants text.</summary>
    public static bool Typing { get; set; }

    public static string Typed => throw new NotImplementedException();

    public static int DragThreshold { get; set; } = 10;

    public static Touch Touch(int i) => throw new NotImplementedException();

    /// <summary>True in the frame in which the key went down.</summary>
    public static bool Down(Key key) => throw new NotImplementedException();
}
