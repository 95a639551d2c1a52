namespace QuietPieces.Engine;

/// <summary>The step of the frame in which tweens, clips, animators and particles move.</summary>
internal static class Motion
{
    public static void Advance()
    {
    }
}
