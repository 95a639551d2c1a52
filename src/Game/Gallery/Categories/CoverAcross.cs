namespace QuietPieces.Game.Gallery;

/// <summary>
/// The picture of a theme or a collection goes over the whole width of the window. A wide one shows a strip that was cut for it; where a strip
/// would show too little, there is none, and the picture stays in the middle of its light.
/// </summary>
public sealed class CoverAcross : Component
{
    /// <summary>So many canvas units: from here on the usual picture would lose its upper part, like the head of a bird.</summary>
    private const float LeastForStrip = 1800;

    /// <summary>Where the middle of what is seen lies, from the top: the uppermost part shows only while the list is pulled down.</summary>
    private const float Seen = 0.606f;
    [Setting] public CacheImage _cover = null!;
    [Setting] public CoverLight _light = null!;
    private string _picture = "", _savePath = "", _strip = "";

    private RawImage Display => _cover.display!.DisplayImage;

    public void Show(string picture, string savePath)
    {
        string strip = Path.GetFileNameWithoutExtension(picture) + "-wide" + Path.GetExtension(picture);
        (_picture, _savePath, _strip) = (picture, savePath, StreamFileHelper.GetConfig().Category.GetValueOrDefault(strip, ""));
        Fit();
    }

    protected override void OnEnable()
    {
        Screen.WindowChanged += Fit;
        if (_picture.Length > 0) Fit();
    }

    protected override void OnDisable() => Screen.WindowChanged -= Fit;

    private void Fit()
    {
        bool isStrip = _strip.Length > 0 && Screen.Window.Width > LeastForStrip;
        string picture = isStrip ? _strip : _picture;
        if (_cover.URL == picture) Cover();
        else _cover.SetNewInfo(picture, isStrip ? TodayItemMeta.GetLocalPath(_strip) : _savePath, setTextureSucc: Cover);
    }

    /// <summary>As much of the picture as the window has room for, nothing squeezed.</summary>
    private void Cover()
    {
        bool isAcross = _strip.Length > 0;
        _light.Owner.Active = !isAcross;
        if (!isAcross)
        {
            _light.Show();
            return;
        }

        var place = new Vector2(MathF.Max(Screen.Width, Screen.Window.Width), Transform.Rect.Height);
        Display.Transform.SetSizeDeltaX(place.X - Screen.Width);
        if (_cover.GetDisplayTexture() is not { } texture) return;
        float scale = MathF.Max(place.X / texture.Width, place.Y / texture.Height);
        var part = place / (scale * new Vector2(texture.Width, texture.Height));
        float middle = texture.Width > Screen.Width ? 0.5f : Seen, top = Math.Clamp(middle - Seen * part.Y, 0, 1 - part.Y);
        Display.Uv = new Rect((1 - part.X) / 2, 1 - top - part.Y, part.X, part.Y);
    }
}
