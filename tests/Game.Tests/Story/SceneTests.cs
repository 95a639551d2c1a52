using QuietPieces.Game.Workbench;

namespace QuietPieces.Game.Tests;

/// <summary>Scenes are repaired as a player does it.</summary>
public sealed class SceneTests : IDisposable
{
    private readonly HeadlessHost _game = new(new() { Start = AppEntrance.Start });

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheFirstRepair()
    {
        Enter(101);
        _game.Run(1.5f);
        _game.Key(Key.Escape);
        _game.Run(2);
        _game.Click("**/InteractionBubble(Clone)");
        _game.RunUntil(static () => PuzzleHand.Puzzle is not null, 10);
        _game.Run(1.5f);
        new PuzzleHand(new Hands(_game.Step), _game.Run).Place(16, 0.1f);
        _game.RunUntil(static () => DataManager.Instance.GetCurrentScene()!.CheckIndexFinish(0), 10);
    }

    private void Enter(int scene)
    {
        _game.RunUntil(static () => Hands.Seen("PictureItem").Count > 0, 30);
        new SceneObject("Loading").Add<LoadScript>().StartLoading(DataManager.Instance.GetSceneMetaBySceneID(scene));
        _game.RunUntil(static () => DataManager.Instance.CurrentSceneView is not null && MgrUI.instance.GetTopSlide() is RGSceneBinderSlide, 10);
        _game.Run(1);
    }
}
