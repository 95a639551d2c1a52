namespace QuietPieces.Base.Tables;

/// <summary>How many of a thing a reward brings: always the same, or from the first number to below the second.</summary>
public sealed class CountCalculator(int[] range)
{
    public static readonly CountCalculator Zero = new([0, 0]);

    private readonly int[] _range = range;

    public int GetCount() => _range switch
    {
        [var low, var high] => Dice.Random.Next(low, Math.Max(low, high)),
        [var count] => count,
        _ => throw new InvalidOperationException("Invalid count!"),
    };
}

/// <summary>What a gift box shows.</summary>
public abstract class GiftAlterModel;
