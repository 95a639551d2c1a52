namespace QuietPieces.Game.Finish;

/// <summary>The wave over a finished picture. It takes its colours and shows nothing.</summary>
public sealed class CompleteShaderScript : Component
{
    public const float BubbleStartTime = 0.36f;
    public const float LastWaveStartTime = 2.6f;
    public const float LastWaveHalfWayTime = 2.85f;

    public void SetPaletteMainColor(Color dark, Color light) { }

    public void Play(bool onlyEnd, bool roundCorner) { }
}
