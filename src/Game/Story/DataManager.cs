namespace QuietPieces.Game.Story;

/// <summary>The pictures of the story.</summary>
public static class DataManager
{
    public static bool IsRescuePictures(string id) => false;
}
