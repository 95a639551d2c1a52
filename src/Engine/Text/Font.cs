namespace QuietPieces.Engine;

/// <summary>A face from one of our own files.</summary>
public sealed class Font : EngineObject
{
    internal static Font? Read(byte[] file, string name) => null;

    public Font? Bold { get; set; }

    public Font? Italic { get; set; }

    /// <summary>Asked in this order for characters that a font lacks.</summary>
    public static void Fallbacks(params Font[] fonts) => throw new NotImplementedException();
}

public readonly record struct TextFit(int VisibleCharacters, int Lines, Vector2 Size);
