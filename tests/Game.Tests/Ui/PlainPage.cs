namespace QuietPieces.Game.Tests;

/// <summary>Stands for the home, and does nothing.</summary>
internal sealed class PlainPage : BaseUI
{
    public override PageSourceType GetPageName() => PageSourceType.Today;

    protected override string GetPrefabPath() => "Test/PlainPage";

    [Asset("Test/PlainPage")]
    private static SceneObject Template() => new SceneObject("PlainPage").Stretch().Fill(Tokens.Paper);
}
