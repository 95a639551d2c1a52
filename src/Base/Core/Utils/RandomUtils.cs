namespace QuietPieces.Base.Core;

/// <summary>Chance, from the one source.</summary>
public static class RandomUtils
{
    public static T Choice<T>(IReadOnlyList<T> list, Random random) => list[random.Next(list.Count)];

    /// <summary>The larger its weight, the likelier.</summary>
    public static T WeightedChoice<T>(IReadOnlyList<T> list, IReadOnlyList<float> weights)
    {
        if (list.Count != weights.Count) return list[0];
        float drawn = Dice.Random.NextSingle() * weights.Sum();
        for (int i = 0; i < list.Count; i++)
        {
            if (drawn <= weights[i]) return list[i];
            drawn -= weights[i];
        }

        return list[0];
    }

    /// <summary>Every element leaves its place.</summary>
    public static void Shuffle<T>(T[] list)
    {
        for (int i = 0; i < list.Length - 1; i++)
        {
            int j = Dice.Random.Next(i + 1, list.Length);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
