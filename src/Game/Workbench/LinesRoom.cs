namespace QuietPieces.Game.Workbench;

/// <summary>Lines over the page: an outline, a point, a way between two places.</summary>
public sealed class LinesRoom : Room
{
    private const float PageComes = 0.5f;

    public override void Build(SceneObject page)
    {
        var box = page.Box("Box", 500, 300, Tokens.Card).At(Anchor.Center, -300, 200);
        var goal = page.Box("Goal", 200, 200, Tokens.Card, 100).At(Anchor.Center, 400, -300);
        // Where things lie is known when the page stands.
        Later.After(PageComes, () =>
        {
            if (!page.Alive()) return;
            DebugDraw.IsOn = true;
            DebugDraw.Rect(box.Transform, Tokens.Coral);
            var end = Screen.ToScreen(goal.Transform.Position);
            DebugDraw.Line(Screen.ToScreen(box.Transform.Position), end, Tokens.Teal);
            DebugDraw.SquarePoint(end, 12, Tokens.Gold);
        });
        page.WhenGone(static () => DebugDraw.IsOn = false);
    }
}
