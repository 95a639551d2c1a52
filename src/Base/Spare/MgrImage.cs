namespace QuietPieces.Base.Spare;

/// <summary>Pictures by their address, for pages that need few of them: from memory, from our copy, or from the network.</summary>
public sealed class MgrImage : SingleMono<MgrImage>
{
    private const int maxDownCount = 7;
    private const int TimeoutSeconds = 60;
    private const int MostCached = 100;
    private const int KeptCached = 61;
    private readonly List<string> toDown = [];
    private readonly List<string> downing = [];
    private readonly Dictionary<string, List<Action<string, Texture>>> dicCallback = [];
    private readonly Dictionary<string, Texture> dicCache = [];
    private readonly List<string> listCache = [];

    private static string Folder => Path.Combine(QelFileUtil.InternalPersistentDataPath(), "images");

    /// <summary>False: there is nothing to load. A picture that can't be had is never told.</summary>
    public bool loadImg(string url, Action<string, Texture> callback)
    {
        if (url.Length == 0) return false;
        if (dicCache.TryGetValue(url, out var known))
        {
            listCache.Swap(0, listCache.IndexOf(url));
            callback(url, known);
        }
        else if (dicCallback.TryGetValue(url, out var waiting))
        {
            waiting.Add(callback);
        }
        else
        {
            dicCallback[url] = [callback];
            if (downing.Count < maxDownCount) Start(url);
            else toDown.Add(url);
        }

        return true;
    }

    protected override void OnFrame()
    {
        if (toDown.Count == 0 || downing.Count >= maxDownCount) return;
        string url = toDown[^1];
        toDown.RemoveAt(toDown.Count - 1);
        Start(url);
    }

    private void Start(string url)
    {
        downing.Add(url);
        this.StartRoutine(Load(url));
    }

    private IEnumerator<Wait?> Load(string url)
    {
        // A name of digits can't lead out of the folder.
        string copy = Path.Combine(Folder, QelUtils.MD5EncryptString(url));
        var reading = Texture.DecodeAsync(ReadCopy(copy));
        while (!reading.IsCompleted) yield return null;
        if (reading.Result is null)
        {
            using var request = WebRequest.Get(url);
            request.TimeoutSeconds = TimeoutSeconds;
            yield return request.Send();
            byte[] bytes = request.Result == WebResult.Success ? request.Bytes : [];
            reading = Texture.DecodeAsync(bytes);
            while (!reading.IsCompleted) yield return null;
            if (reading.Result is not null) QelFileUtil.WriteAllBytesAsync(copy, bytes);
        }

        downing.Remove(url);
        if (!dicCallback.Remove(url, out var waiting) || reading.Result is not { } texture) yield break;
        Keep(url, texture);
        foreach (var callback in waiting) callback(url, texture);
    }

    /// <summary>Nothing where there is none, or where another program holds it.</summary>
    private static byte[] ReadCopy(string copy)
    {
        try
        {
            return File.Exists(copy) ? File.ReadAllBytes(copy) : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    private void Keep(string url, Texture texture)
    {
        dicCache[url] = texture;
        listCache.Insert(0, url);
        if (listCache.Count <= MostCached) return;
        foreach (string old in listCache.Skip(KeptCached)) dicCache.Remove(old);
        listCache.RemoveRange(KeptCached, listCache.Count - KeptCached);
        MgrUnloadAssets.UnloadUnusedAssets();
    }
}
