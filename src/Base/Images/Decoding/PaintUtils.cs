namespace QuietPieces.Base.Images;

/// <summary>Small questions about a picture's files. The content tool shares this file.</summary>
public static class PaintUtils
{
    private const byte StartFactor = 201;
    private const byte FactorMultiplier = 183;

    /// <summary>The byte with which the files of this id are scrambled. Both constants stand in files that players keep.</summary>
    public static byte GetHashByte(string text)
    {
        byte hash = 0, factor = StartFactor;
        foreach (char c in text)
        {
            hash = unchecked((byte)(hash * factor + c));
            factor = unchecked((byte)(factor * FactorMultiplier));
        }

        return hash;
    }
}
