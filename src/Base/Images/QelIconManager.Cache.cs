namespace QuietPieces.Base.Images;

public sealed partial class QelIconManager
{
    private const double LeftSeconds = 30;

    private readonly Dictionary<string, LinkedListNode<LRUCacheItem<string, Texture>>> _imageCacheDictionary = [];

    /// <summary>The most recently used first.</summary>
    private readonly LinkedList<LRUCacheItem<string, Texture>> _lruQueue = [];

    /// <summary>Since when no page wants a picture any more.</summary>
    private readonly Dictionary<string, double> _left = [];
    private int _maxItemCountInCache = 100;
    private int _minItemCountInCache = 10;

    internal int CachedCount => _lruQueue.Count;

    public static void SetMaxCacheItemCount(int count) => SingletonObj.CreateIns<QelDownloadManager>().IconManager._maxItemCountInCache = count;

    /// <summary>By the computer's memory.</summary>
    public void SetMaxCacheItemCount()
    {
        bool small = QelFAppInfo.GetMemSize() < QelXMaster.GameConfigIntValue("cache_image_ram_threshold", 3072);
        _maxItemCountInCache = QelXMaster.GameConfigIntValue(small ? "cache_image_count_low" : "cache_image_count_high", 100);
        _minItemCountInCache = 10;
        if (!_Global.IsPad) return;
        _maxItemCountInCache += 10;
        _minItemCountInCache += 4;
    }

    public Texture? GetCachedTexture(string url, string path) => Find(RequestKey.BuildKey(url, path)) ?? (path.Length > 0 ? Find(FileAddress.From(path)) : null);

    public void AddCachedImage(string url, string path, Texture? texture) => _AddTextureToCache(RequestKey.BuildKey(url, path), texture);

    /// <summary>Graphics that show it go on.</summary>
    public void RemoveCachedImage(string url, string path)
    {
        Remove(RequestKey.BuildKey(url, path));
        if (path.Length > 0) Remove(FileAddress.From(path));
    }

    public void ClearCache() => _ReArrangeCache(_minItemCountInCache);

    /// <summary>Frees what no page shows or would show again, once that has been so for a while. What was never drawn was fetched ahead. Says in how many seconds the next one may go.</summary>
    public double ForgetLeft()
    {
        var (wanted, shown) = (new HashSet<string>(), Shown());
        foreach (var view in CacheImage.AllCacheImages)
        {
            wanted.Add(RequestKey.BuildKey(view.URL, view.Des));
            if (view.Des.Length > 0) wanted.Add(FileAddress.From(view.Des));
        }

        foreach (var (key, texture) in _lruQueue.ToArray())
        {
            if (wanted.Contains(key) || shown.Contains(texture) || !texture.WasDrawn) _left.Remove(key);
            else if (!_left.TryAdd(key, Clock.Real) && Clock.Real - _left[key] >= LeftSeconds) Free(key, texture);
        }

        return _left.Count > 0 ? _left.Values.Min() + LeftSeconds - Clock.Real : double.PositiveInfinity;
    }

    private static HashSet<Texture> Shown()
    {
        // What never woke doesn't take itself off the list.
        CacheImage.AllCacheImages.RemoveAll(static view => !view.Alive());
        return [.. CacheImage.AllCacheImages.SelectMany(static view => new[] { view.GetDisplayTexture(), view.GetTextureOnTop() }).OfType<Texture>()];
    }

    private Texture? Find(string key)
    {
        if (!_imageCacheDictionary.TryGetValue(key, out var node)) return null;
        if (node.Value.Value == null)
        {
            Remove(key);
            return null;
        }

        ToFront(node);
        return node.Value.Value;
    }

    private void Free(string key, Texture texture)
    {
        Remove(key);
        texture.Dispose();
    }

    private void Remove(string key)
    {
        _left.Remove(key);
        if (_imageCacheDictionary.Remove(key, out var node)) _lruQueue.Remove(node);
    }

    private void ToFront(LinkedListNode<LRUCacheItem<string, Texture>> node)
    {
        if (node == _lruQueue.First) return;
        _lruQueue.Remove(node);
        _lruQueue.AddFirst(node);
    }

    private void _AddTextureToCache(string key, Texture? texture)
    {
        if (texture == null || key.Length == 0) return;
        texture!.Name = key[Math.Max(0, key.LastIndexOf('/'))..];
        if (_imageCacheDictionary.TryGetValue(key, out var there))
        {
            if (ReferenceEquals(there.Value.Value, texture))
            {
                ToFront(there);
                return;
            }

            Remove(key);
        }

        _imageCacheDictionary[key] = _lruQueue.AddFirst(new LRUCacheItem<string, Texture>(key, texture));
        if (_lruQueue.Count > _maxItemCountInCache) _ReArrangeCache(_maxItemCountInCache / 2);
    }

    /// <summary>Frees the least recently used, but for those on the screen.</summary>
    private void _ReArrangeCache(int remaining)
    {
        if (remaining < 0 || remaining >= _lruQueue.Count) return;
        var shown = Shown();
        for (int left = _lruQueue.Count - _minItemCountInCache; left > 0 && _lruQueue.Count > remaining; left--)
        {
            var last = _lruQueue.Last!;
            if (shown.Contains(last.Value.Value))
            {
                ToFront(last);
                continue;
            }

            Free(last.Value.Key, last.Value.Value);
        }
    }
}
