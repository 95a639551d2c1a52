namespace QuietPieces.Story;

/// <summary>The moments of a scene that its effects and sounds wait for.</summary>
public enum SceneEvent
{
    Custom = 0,
    Start = 1,
    PeopleHappy = 2,
    GuideStart = 10,
    ItemClicked = 11,
    ItemLive = 20,
    ItemFinished = 21,
    ItemReplaced = 22,
    DressUp = 23,
    WillClose = 24,
    Finish = 30,
}

/// <summary>A component of a scene's template that wants to know what happens in the scene.</summary>
public interface IEventObserver
{
    void OnEvent(SceneEvent sceneEvent, int itemId);
}
