namespace QuietPieces.Game.Play;

/// <summary>Brings in a photo of one's own. That can't be done yet, so it doesn't show.</summary>
public sealed class MyArtImportPictureBtn : Component
{
    protected override void OnAwake() => Owner.Active = false;
}
