namespace QuietPieces.Game.Puzzle;

/// <summary>Knuth's subtractive generator. Our own, because another runtime's must never cut saved puzzles anew.</summary>
public sealed class CutRandom
{
    private const int Most = int.MaxValue;
    private const int Begin = 161803398;
    private readonly int[] _state = new int[56];
    private int _first;
    private int _second = 21;

    public CutRandom(int seed)
    {
        int a = Begin - (seed == int.MinValue ? Most : Math.Abs(seed)), b = 1;
        _state[55] = a;
        for (int i = 1; i < 55; i++)
        {
            int at = 21 * i % 55;
            _state[at] = b;
            b = a - b;
            if (b < 0) b += Most;
            a = _state[at];
        }

        for (int pass = 0; pass < 4; pass++)
        {
            for (int i = 1; i < 56; i++)
            {
                _state[i] -= _state[1 + (i + 30) % 55];
                if (_state[i] < 0) _state[i] += Most;
            }
        }
    }

    /// <summary>A whole number below n.</summary>
    public int Next(int n) => (int)(Draw() * (1.0 / Most) * n);

    private int Draw()
    {
        if (++_first >= 56) _first = 1;
        if (++_second >= 56) _second = 1;
        int value = _state[_first] - _state[_second];
        if (value == Most) value--;
        if (value < 0) value += Most;
        return _state[_first] = value;
    }
}
