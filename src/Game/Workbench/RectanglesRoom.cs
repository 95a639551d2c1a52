namespace QuietPieces.Game.Workbench;

/// <summary>Anchors, pivots and offsets; nested canvases with orders; groups, masks and layouts.</summary>
public sealed class RectanglesRoom : Room
{
    public override void Build(SceneObject page)
    {
        ShowAnchors(Place(page, "Anchors", 0));
        ShowPivots(Place(page, "Pivots", 1));
        ShowOrders(Place(page, "Orders of canvases", 2));
        ShowGroups(Place(page, "Groups: each, and as one", 3));
        ShowMask(Place(page, "Masks", 4));
        ShowLayout(Place(page, "Layouts", 5));
    }

    private static SceneObject Place(SceneObject page, string name, int i)
    {
        var card = page.Box(name, 690, 540, Tokens.Card, 56).At(Anchor.TopLeft, 60 + i % 2 * 726, -40 - i / 2 * 580);
        card.Words(name, 34, Tokens.Soft).Top(22);
        return card.Child("Area").Stretch(new Edges(40, 40, 40, 96));
    }

    /// <summary>The frame breathes; each box keeps to its side.</summary>
    private static void ShowAnchors(SceneObject area)
    {
        var frame = area.Box("Frame", 560, 380, Tokens.Line).At(Anchor.Center);
        foreach (var anchor in Enum.GetValues<Anchor>()) frame.Box("Box", 70, 70, Tokens.Teal, 16).At(anchor);
        float width = 560;
        Tween.To(() => width, value => frame.Size(width = value, value * 0.68f), 320, 2).Ease(Ease.InOutSine).Loops(-1, Loop.PingPong).BindTo(frame);
    }

    private static void ShowPivots(SceneObject area)
    {
        for (int i = 0; i < 3; i++)
        {
            var box = area.Box("Box", 130, 130, Tokens.Coral).At(Anchor.Center, (i - 1) * 200);
            box.Transform.Pivot = new(i / 2f, i / 2f);
            box.Box("Pivot", 18, 18, Tokens.Ink, 9).At(i == 0 ? Anchor.BottomLeft : i == 1 ? Anchor.Center : Anchor.TopRight);
            box.Transform.RotateTo(360, 4).Ease(Ease.Linear).Loops(-1, Loop.Continue);
        }
    }

    /// <summary>The first child lies on top, because its canvas says so.</summary>
    private static void ShowOrders(SceneObject area)
    {
        Color[] colors = [Tokens.Gold, Tokens.Teal, Tokens.Coral];
        for (int i = 0; i < 3; i++)
        {
            int order = 3 - i;
            area.Box("Order " + order, 260, 220, colors[i]).At(Anchor.Center, (i - 1) * 130, (1 - i) * 50)
                .With<Canvas>(c => (c.OverrideSorting, c.Order) = (true, order)).Words(order.ToString(), 60, Color.White);
        }
    }

    private static void ShowGroups(SceneObject area)
    {
        for (int i = 0; i < 2; i++)
        {
            bool asOne = i == 1;
            var group = area.Child("Group").Size(260, 260).At(Anchor.Center, asOne ? 150 : -150).With<CanvasGroup>(g => (g.Alpha, g.AsOne) = (0.5f, asOne));
            group.Box("A", 170, 170, Tokens.Teal).At(Anchor.TopLeft);
            group.Box("B", 170, 170, Tokens.Coral).At(Anchor.BottomRight);
        }
    }

    private static void ShowMask(SceneObject area)
    {
        var mask = area.Box("Mask", 480, 330, Tokens.Line, 80).At(Anchor.Center).With<RectMask>(m => m.Radius = 80);
        var ball = mask.Box("Ball", 240, 240, Tokens.Gold, 120).At(Anchor.Center, -240);
        ball.Transform.MoveXTo(240, 1.8f).Ease(Ease.InOutSine).Loops(-1, Loop.PingPong);
    }

    private static void ShowLayout(SceneObject area)
    {
        var grid = area.Child("Grid").Stretch().With<GridLayout>(g => (g.CellSize, g.Gap, g.Columns) = (new Vector2(136, 108), new Vector2(22, 22), 4));
        for (int i = 0; i < 12; i++) grid.Box("Cell", 136, 108, i % 3 == 0 ? Tokens.Teal : i % 3 == 1 ? Tokens.Gold : Tokens.Coral, 20);
    }
}
