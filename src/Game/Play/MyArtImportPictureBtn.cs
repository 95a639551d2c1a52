namespace QuietPieces.Game.Play;

/// <summary>Brings in a photo of one's own. That can't be done yet, so My Puzzles keeps no place for it, whatever its switch says.</summary>
public sealed class MyArtImportPictureBtn : Component
{
    public static bool CanImport => false;
}
