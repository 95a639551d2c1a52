namespace QuietPieces.Base.Images;

public sealed partial class QelIconManager
{
    private readonly Dictionary<string, LinkedListNode<LRUCacheItem<string, Texture>>> _imageCacheDictionary = [];

    /// <summary>The most recently used first.</summary>
    private readonly LinkedList<LRUCacheItem<string, Texture>> _lruQueue = [];

    /// <summary>What hidden pages held when everybody had left.</summary>
    private readonly List<(string Url, string Path)> _missed = [];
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

    /// <summary>Whoever shows it goes on showing it.</summary>
    public void RemoveCachedImage(string url, string path)
    {
        Remove(RequestKey.BuildKey(url, path));
        if (path.Length > 0) Remove(FileAddress.From(path));
    }

    public void ClearCache() => _ReArrangeCache(_minItemCountInCache);

    /// <summary>Nobody is there: only what shows stays.</summary>
    public void FallAsleep()
    {
        foreach (var view in CacheImage.AllCacheImages)
        {
            if (view.Alive() && !view.Owner.ActiveInScene && IsCached(view.URL, view.Des)) _missed.Add((view.URL, view.Des));
        }

        ClearCache();
    }

    /// <summary>Somebody moves: hidden pages have their pictures again before they are opened.</summary>
    public void WakeUp()
    {
        foreach (var (url, path) in _missed) GetTextureWithCallback(url, path, static (_, texture) => texture?.HandOver());
        _missed.Clear();
    }

    private bool IsCached(string url, string path) =>
        _imageCacheDictionary.ContainsKey(RequestKey.BuildKey(url, path)) || (path.Length > 0 && _imageCacheDictionary.ContainsKey(FileAddress.From(path)));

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

    private void Remove(string key)
    {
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
        var shown = new HashSet<Texture>();
        // What never woke doesn't take itself off the list.
        CacheImage.AllCacheImages.RemoveAll(static view => !view.Alive());
        foreach (var view in CacheImage.AllCacheImages)
        {
            if (view.GetDisplayTexture() is { } texture) shown.Add(texture);
        }

        for (int left = _lruQueue.Count - _minItemCountInCache; left > 0 && _lruQueue.Count > remaining; left--)
        {
            var last = _lruQueue.Last!;
            if (shown.Contains(last.Value.Value))
            {
                ToFront(last);
                continue;
            }

            Remove(last.Value.Key);
            last.Value.Value.Dispose();
        }
    }
}
