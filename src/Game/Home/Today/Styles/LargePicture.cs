namespace QuietPieces.Game.Home;

/// <summary>
/// Takes the place of a thumbnail that is shown much larger than it is: the picture's own file, reduced on a worker to the size at which it is seen.
/// </summary>
public sealed class LargePicture : Component
{
    private const int MostKept = 5;

    /// <summary>By their pictures, the latest last. Pages that lie next to each other need theirs again soon.</summary>
    private static readonly List<(string Id, Texture Texture)> Kept = [];
    private static readonly HashSet<string> OnTheirWay = [];
    private static event Action<string>? Came;
    private BasePictureItem? _item;
    private PictureMeta? _picture;

    static LargePicture() => Statics.OnReset(static () =>
    {
        Kept.Clear();
        OnTheirWay.Clear();
        Came = null;
    });

    internal static int KeptCount => Kept.Count;

    public void Show(PictureMeta picture, BasePictureItem item)
    {
        (_picture, _item) = (picture, item);
        // A puzzle that hides its colours keeps them hidden.
        var shown = BasePictureItem.GetDisplayInfo(PictureDisplayEnum.RealTime, picture, false);
        if (picture.IsUserOwnPic || shown != BasePictureItem.GetDisplayInfo(PictureDisplayEnum.Complete, picture, false)) return;
        string id = picture.GetID();
        if (Take(id) is { } texture) Put(texture);
        else if (OnTheirWay.Add(id)) Load(picture, (int)MathF.Ceiling(item.Transform.Rect.Width)).Forget();
    }

    public void LetGo() => _picture = null;

    protected override void OnEnable() => Came += OnCame;

    protected override void OnDisable() => Came -= OnCame;

    private static Texture? Take(string id)
    {
        int at = Kept.FindIndex(kept => kept.Id == id);
        if (at < 0) return null;
        var found = Kept[at];
        Kept.RemoveAt(at);
        if (found.Texture == null) return null;
        Kept.Add(found);
        return found.Texture;
    }

    private static async Task Load(PictureMeta picture, int side)
    {
        string id = picture.GetID();
        var texture = await OriginalPictures.Load(picture, side);
        // The game may have begun anew meanwhile.
        if (!OnTheirWay.Remove(id) || texture is null)
        {
            texture?.Dispose();
            return;
        }

        Kept.Add((id, texture));
        for (int i = 0; Kept.Count > MostKept && i < Kept.Count;)
        {
            if (Kept[i].Id == id || CacheImage.AllCacheImages.Exists(image => ReferenceEquals(image.GetDisplayTexture(), Kept[i].Texture) && image.Owner.ActiveInScene))
            {
                i++;
                continue;
            }

            Kept[i].Texture.Dispose();
            Kept.RemoveAt(i);
        }

        Came?.Invoke(id);
    }

    private void OnCame(string id)
    {
        if (_picture?.GetID() == id && Take(id) is { } texture) Put(texture);
    }

    private void Put(Texture texture)
    {
        if (_item!.CacheImage.GetLoadingStatus() == CacheImage.LoadingStatus.FinishWithSuccess) _item.CacheImage.GetDefaultDisplayModule()?.OnTexture2DLoaded(texture);
    }
}
