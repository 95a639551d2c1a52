using System.Collections;

namespace QuietPieces.Base.Core;

/// <summary>Keeps idle items for the next who needs one; the last returned is the next rented.</summary>
public abstract class ObjectPool<T>
{
    private readonly Stack<T> _buffer = [];

    protected int MaxSize { get; set; }

    public T Rent()
    {
        var item = _buffer.Count > 0 ? _buffer.Pop() : Factory();
        OnRentItem(item);
        return item;
    }

    /// <summary>A full pool lets the item go.</summary>
    public void Back(T? item)
    {
        if (item is null) return;
        OnBackItem(item);
        if (_buffer.Count < MaxSize) _buffer.Push(item);
        else DestroyItem(item);
    }

    public virtual void Clear()
    {
        while (_buffer.Count > 0) DestroyItem(_buffer.Pop());
    }

    protected abstract T Factory();

    protected virtual void OnRentItem(T item) { }

    protected virtual void OnBackItem(T item) { }

    protected virtual void DestroyItem(T item) { }
}

/// <summary>The last items added, newest first.</summary>
public sealed class CycleArray<T>(int size) : IEnumerable<T>
{
    // One slot always stays free, so that full and empty differ.
    private readonly T[] _buffer = new T[size + 1];
    private int _head;
    private int _tail;

    public int Count => (_tail - _head + _buffer.Length) % _buffer.Length;

    /// <summary>0 is the newest.</summary>
    public T this[int i] => i >= 0 && i < Count ? _buffer[GetIndex(_tail - 1 - i)] : throw new IndexOutOfRangeException();

    public void Add(T item)
    {
        _buffer[_tail] = item;
        _tail = GetIndex(_tail + 1);
        if (_tail == _head) _head = GetIndex(_head + 1);
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (int i = 0; i < Count; i++) yield return this[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private int GetIndex(int i) => (i + _buffer.Length) % _buffer.Length;
}
