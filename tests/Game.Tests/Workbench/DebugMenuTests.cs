namespace QuietPieces.Game.Tests;

public sealed class DebugMenuTests
{
    /// <summary>A room that can't be opened in the running game, or leaves something behind, is found here.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EveryEntryOpensAndEscapeLeadsBackToTheList(bool phone)
    {
        using var played = new PlayedGame(phone: phone, now: new DateTime(2026, 12, 24, 9, 0, 0));
        var game = played.Host;
        var faults = new List<string>();
        string? entry = null;
        void Hear(LogEntry e)
        {
            // What is switched off has settings without a row.
            if (e.Kind is LogKind.Error or LogKind.Exception && !e.Text.Contains("config key 404", StringComparison.Ordinal)) faults.Add($"{entry}: {e.Text.Split('\n')[0]}");
        }

        Log.Received += Hear;
        DebugMenu.Open();
        game.Run(0.5f);
        var rows = DebugMenu.Lines().Select(static l => l.Name).ToList();
        foreach (string name in rows)
        {
            entry = name;
            var before = Now();
            var shown = Shown();
            Hands.Find("DebugMenu/List/Rows/Viewport/Content")!.Children.First(c => c.Name == name && c.Get<RoomButton>() is not null).Get<RoomButton>()!.OnPointerClick(null!);
            game.Run(1);
            bool came = Shown().Except(shown).Any();
            game.Run(2.5f);
            if (!came && OpenPages.Count == before.Pages) faults.Add($"{name}: no page");
            int escapes = 0;
            for (; escapes < 4 && !Hands.Find("DebugMenu/List")!.Active; escapes++)
            {
                game.Key(Key.Escape);
                game.Run(2);
            }

            if (!DebugMenu.IsOpen) { faults.Add($"{name}: closed the list"); DebugMenu.Open(); game.Run(0.3f); }
            if (!Hands.Find("DebugMenu/List")!.Active) faults.Add($"{name}: Escape doesn't lead back, {MgrUI.instance.DumpSlide()} {MgrUI.instance.GetTopPopup()}");
            if (escapes > 2) faults.Add($"{name}: {escapes} escapes");
            if (Now() != before) faults.Add($"{name}: {before} became {Now()}");
        }

        Log.Received -= Hear;
        played.Host.TakeErrors();
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    private static (int Pages, string Top) Now() => (OpenPages.Count, MgrUI.instance.DumpSlide() + MgrUI.instance.GetTopPopup()?.GetType().Name);

    /// <summary>All that can be seen of the game.</summary>
    private static HashSet<int> Shown()
    {
        var ids = new HashSet<int>();
        void Add(SceneObject o)
        {
            if (!o.Active) return;
            if (o.Get<Graphic>() is not null) ids.Add(o.Id);
            foreach (var child in o.Children) Add(child);
        }

        foreach (var root in Scene.Roots)
        {
            if (root.Name != "DebugMenu") Add(root);
        }

        return ids;
    }
}
