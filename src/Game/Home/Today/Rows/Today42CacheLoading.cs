namespace QuietPieces.Game.Home;

/// <summary>Stands where a theme's picture is still on its way.</summary>
public sealed class Today42CacheLoading : Component, CacheImageLoading
{
    public bool ShowLoading(CacheImageLoadingArgs args)
    {
        var image = Owner.Get<Image>()!;
        (image.Sprite, image.Color) = (StaticResourceLoader.Load<Sprite>("ResArt/Image/Common/iconCircle"), UIColorHelper.GetDownLoadingColor());
        Owner.Active = true;
        return true;
    }

    public void HiddenLoading() => Owner.Active = false;
}
