namespace QuietPieces.Base.Core;

/// <summary>Subscribers of one kind, in the order in which they came. While they are being called, no position changes: one that leaves makes a hole.</summary>
public sealed class Subscribers<T> where T : class
{
    private T?[] _all = [];
    private int _walks;
    private bool _hasHoles;

    /// <summary>With the holes.</summary>
    public int Count { get; private set; }

    /// <summary>Null for one that has gone.</summary>
    public T? this[int position] => _all[position];

    public bool Add(T subscriber)
    {
        if (IndexOf(subscriber) >= 0) return false;
        if (Count == _all.Length) Array.Resize(ref _all, Math.Max(4, Count * 2));
        _all[Count++] = subscriber;
        return true;
    }

    public bool Remove(T subscriber)
    {
        int at = IndexOf(subscriber);
        if (at < 0) return false;
        _all[at] = null;
        _hasHoles = true;
        Close();
        return true;
    }

    public void Clear()
    {
        Array.Clear(_all);
        _hasHoles = true;
        Close();
    }

    public void BeginWalk() => _walks++;

    public void EndWalk()
    {
        _walks--;
        if (_hasHoles) Close();
    }

    private int IndexOf(T subscriber) => Array.IndexOf(_all, subscriber, 0, Count);

    private void Close()
    {
        if (_walks > 0) return;
        int kept = 0;
        for (int i = 0; i < Count; i++)
        {
            if (_all[i] is { } one) _all[kept++] = one;
        }

        Array.Clear(_all, kept, Count - kept);
        (Count, _hasHoles) = (kept, false);
    }
}
