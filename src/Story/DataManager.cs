namespace QuietPieces.Story;

/// <summary>The scenes of the story and the puzzles in them. There are none yet.</summary>
public sealed class DataManager : Singleton<DataManager>
{
    public bool ConfigSwitch => false;

    public bool IsRescuePictures(string id) => false;

    public bool CheckAllSceneIsFinished() => true;
}
