namespace QuietPieces.Game.Gallery;

/// <summary>Gives a picture as a present after a puzzle. Off.</summary>
public sealed class BonusImageManager : Singleton<BonusImageManager>
{
    public static bool IsEnable() => false;

    public void Init() { }

    public void Preload(PictureMeta sourcePicture) { }

    public void TryShow() { }
}
