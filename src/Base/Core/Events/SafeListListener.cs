namespace QuietPieces.Base.Core;

/// <summary>Calls listeners without keeping them alive: whoever forgets his callback has left.</summary>
public sealed class SafeListListener
{
    private readonly List<WeakReference<SafeListener>> _list = [];

    public delegate void SafeListener(object?[] args);

    public bool IsEmpty => !_list.Exists(static weak => weak.TryGetTarget(out _));

    public void AddListener(SafeListener? safeListener)
    {
        if (safeListener is null) return;
        _list.RemoveAll(static weak => !weak.TryGetTarget(out _));
        if (!_list.Exists(weak => weak.TryGetTarget(out var there) && there == safeListener)) _list.Add(new WeakReference<SafeListener>(safeListener));
    }

    public void RemoveListener(SafeListener? safeListener) => _list.RemoveAll(weak => !weak.TryGetTarget(out var there) || there == safeListener);

    /// <summary>How many were called.</summary>
    public int Notify(params object?[] args)
    {
        int called = 0;
        foreach (var weak in _list.ToArray())
        {
            if (!weak.TryGetTarget(out var listener)) continue;
            called++;
            listener(args);
        }

        _list.RemoveAll(static weak => !weak.TryGetTarget(out _));
        return called;
    }
}
