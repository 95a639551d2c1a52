namespace QuietPieces.Game.CorePlay;

/// <summary>
/// Opens the downloaded file of a picture and loads every picture in it. A damaged file is deleted, so the next try fetches it anew.
/// One that another program holds stays: it may be as good as ever.
/// </summary>
public sealed class AssetBundleDecoder : Decoder
{
    private const int Broken = 20;
    private const int Domain = QelErrorDomain.QelErrorDomain_CorePlay;
    private bool _cancel;
    private AssetTextureResource? _assetTextureResource;

    public override void Start(PictureMeta picture)
    {
        _cancel = false;
        string? address = StreamFileHelper.GetConfig().ab.GetValueOrDefault(picture.GetID() + PictureMeta.AssetBundleSuffix);
        QelCoroutineUtil.StartCoroutine(Decode(picture.GetID(), FileAddress.CopyOf(address, picture.GetPakAssetBundleFullPath())));
    }

    public override void Cancel() => _cancel = true;

    private static void Report(string message) => QelLog.LogFatal(Domain, message, FatalLevel.Normal);

    private static AbFileStream? Open(string id, string path)
    {
        try
        {
            return new AbFileStream(path, PaintUtils.GetHashByte(id), FileMode.Open, FileAccess.Read);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Report("-->> AssetBundleDecoder load ab file can't be read: " + e.Message);
            return null;
        }
    }

    private static void DeleteDamaged(string path)
    {
        if (FileAddress.IsShipped(path)) return;
        try
        {
            // A reader that doesn't come to its end hasn't seen whether it is damaged.
            _ = File.ReadAllBytes(path);
            PatientFiles.Delete(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            QelLog.LogWarning($"{path} stays: {e.Message}");
        }
    }

    private IEnumerator<Wait?> Decode(string id, string path)
    {
        if (!Path.IsPathRooted(path) || !File.Exists(path))
        {
            Report(Path.IsPathRooted(path) ? "-->> AssetBundleDecoder load ab file not exist" : "-->> AssetBundleDecoder load ab path is error");
            Finish(null);
            yield break;
        }

        if (Open(id, path) is not { } file)
        {
            Finish(null);
            yield break;
        }

        var textures = new Dictionary<string, Texture>();
        var open = Bundle.OpenAsync(file);
        yield return Wait.Until(() => open.IsCompleted);
        var bundle = open.IsCompletedSuccessfully ? open.Result : null;
        string? fault = bundle is null ? "-->> AssetBundleDecoder load ab assetBundle is null" : null;
        for (int i = 0; !_cancel && fault is null && i < bundle!.Names.Count; i++)
        {
            string name = bundle.Names[i];
            var load = bundle.LoadAsync<object>(name);
            yield return Wait.Until(() => load.IsCompleted);
            object? asset = load.IsCompletedSuccessfully ? load.Result : null;
            if (asset is Texture texture)
            {
                texture.Name = name;
                textures[name] = texture;
            }
            else if (asset is null)
            {
                // Left out, the picture could never be opened again.
                fault = $"-->> AssetBundleDecoder \"{name}\" is damaged";
            }
            else
            {
                Report($" Picture decode assert error, texture-{name} is missing");
            }
        }

        bundle?.Close(destroyAssets: false);
        if (!_cancel && fault is null)
        {
            Finish(textures);
            yield break;
        }

        AssetTextureResource.ReleaseTextures(textures);
        if (_cancel) yield break;
        Report(fault!);
        DeleteDamaged(path);
        Finish(null);
    }

    private void Finish(Dictionary<string, Texture>? textures)
    {
        _assetTextureResource?.Release();
        _assetTextureResource = new AssetTextureResource(textures);
        FinishCallback?.Invoke(textures is null ? Broken : 0, _assetTextureResource);
    }
}
