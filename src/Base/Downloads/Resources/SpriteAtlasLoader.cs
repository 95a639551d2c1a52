namespace QuietPieces.Base.Downloads;

/// <summary>Atlases by name. A table says which resource brings each.</summary>
public sealed class SpriteAtlasLoader : Singleton<SpriteAtlasLoader>
{
    private const int Remembered = 3;
    private const string Extension = ".spriteatlas";

    /// <summary>Replaced as a whole: a report may come from any thread.</summary>
    private static volatile string[] _spriteAtlasNames = [];
    private readonly Dictionary<string, SpriteAtlasMeta> _spriteAtlasMetas = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, SpriteAtlas> _spriteAtlases = [];

    static SpriteAtlasLoader() => Statics.OnReset(static () => _spriteAtlasNames = []);

    public SpriteAtlasLoader()
    {
        foreach (var row in LocalTables.Read<SpriteAtlasMeta>("res_sprite_atlas")) _spriteAtlasMetas[row.name] = row;
    }

    /// <summary>Loads it at the first question.</summary>
    public static SpriteAtlas? GetLoadedSpriteAtlas(string name)
    {
        if (Instance._spriteAtlases.TryGetValue(name, out var atlas) && atlas.Alive()) return atlas;
        Instance.DoLoadAsset(name, null);
        return Instance._spriteAtlases.GetValueOrDefault(name);
    }

    /// <summary>Frees its memory as soon as nothing draws with it any more. The next question reads it anew.</summary>
    public static void UnloadSpriteAtlas(string name)
    {
        if (Instance._spriteAtlases.Remove(name)) ResourcesManager.Instance.UnloadResources([Instance._spriteAtlasMetas[name + Extension].resource_id], null);
    }

    /// <summary>Null for a name that the table doesn't know. An atlas that can't be loaded is reported, without a callback.</summary>
    public void DoLoadAsset(string atlasName, Action<SpriteAtlas?>? callback)
    {
        if (!_spriteAtlasMetas.TryGetValue(atlasName + Extension, out var row))
        {
            QelLog.LogError($"Not found spriteAtlas {atlasName}, please check res_sprite_atlas.csv");
            callback?.Invoke(null);
            return;
        }

        ResourcesManager.Instance.LoadResource<SpriteAtlas>(row.resource_id, 0, (_, _) =>
        {
            if (ResourcesManager.Instance.GetResourcesData(row.resource_id) is not { } data) Report("SpriteAtlasLoader no res", row);
            else if (data.GetResource<SpriteAtlas>() is not { } atlas) Report("SpriteAtlasLoader object is not a sprite atlas", row);
            else HandOver(atlasName, atlas, callback);
        });
    }

    public void PreloadSpriteAtlas(IReadOnlyCollection<string> names, Action finished)
    {
        int missing = names.Count;
        foreach (string name in names)
        {
            DoLoadAsset(name, _ =>
            {
                if (--missing == 0) finished();
            });
        }
    }

    /// <summary>The atlases asked for last, the oldest first. Any thread.</summary>
    public static string SpriteAtlasLoaderErrorReport() => string.Join('|', _spriteAtlasNames);

    private static void Report(string message, SpriteAtlasMeta row) =>
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, message, new() { ["resource_id"] = row.resource_id.ToString(System.Globalization.CultureInfo.InvariantCulture) }, FatalLevel.Normal);

    private void HandOver(string name, SpriteAtlas atlas, Action<SpriteAtlas?>? callback)
    {
        _spriteAtlases[name] = atlas;
        _spriteAtlasNames = [.. _spriteAtlasNames.TakeLast(Remembered - 1), name];
        try
        {
            callback?.Invoke(atlas);
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, "SpriteAtlasLoader Fatal", e, null, FatalLevel.Normal);
        }
    }
}
