namespace QuietPieces.Engine;

/// <summary>The one source of chance. A test seeds it, so its run repeats itself.</summary>
public static class Dice
{
    static Dice() => Statics.OnReset(() => Random = new Random());

    public static Random Random { get; private set; } = new();

    internal static void Seed(int seed) => Random = new Random(seed);
}
