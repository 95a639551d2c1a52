using QuietPieces.Game.Workbench;

namespace QuietPieces.Game.Tests;

/// <summary>Scenes are repaired as a player does it.</summary>
public sealed class SceneTests : IDisposable
{
    private readonly HeadlessHost _game = new(new() { Start = static () => WorkbenchMenu.Open("Story") });

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheFirstRepair()
    {
        Log.Received += static e => File.AppendAllText("/tmp/sc/log.txt", $"{e.Kind} {e.Text} {(e.Kind is LogKind.Error or LogKind.Exception ? e.Stack : "")}\n");
        Enter(101);
        Shot("1");
        _game.Run(1.5f);
        Shot("2");
        var b = new System.Text.StringBuilder();
        void Dump(SceneObject o, int d)
        {
            if (d > 5) return;
            b.AppendLine($"{new string(' ', d * 2)}{o.Name} {(o.Active ? "" : "off")} {o.Transform.AnchoredPosition} {o.Transform.Rect.Size} {o.Get<Canvas>()?.Order} {o.Get<CanvasGroup>()?.Alpha}");
            foreach (var c in o.Children) Dump(c, d + 1);
        }
        Dump(_game.Find("**/UIStoryRoot(Clone)")!, 0);
        File.WriteAllText("/tmp/sc/dump.txt", b.ToString());
        _game.Key(Key.Escape);
        _game.Run(2);
        Shot("3");
        Assert.Equal(2, MgrUI.instance.SlideCount);
    }

    private void Enter(int scene)
    {
        _game.RunUntil(() => _game.Find($"**/Open {scene}") is not null, 20);
        _game.Run(0.5f);
        _game.Click($"**/Open {scene}");
        _game.RunUntil(static () => DataManager.Instance.CurrentSceneView is not null && MgrUI.instance.GetTopSlide() is RGSceneBinderSlide, 10);
        _game.Run(1);
    }

    private void Shot(string name) => _game.SavePng($"/tmp/sc/shot-{name}.png");
}
