namespace QuietPieces.Game.Tests;

public sealed class DebugMenuTests
{
    /// <summary>Somebody who speaks in a scene is silenced first.</summary>
    private const int MostEscapes = 3;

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
        foreach (var line in DebugMenu.Lines().ToList())
        {
            entry = line.Name;
            var before = Now();
            var shown = Shown();
            DebugMenu.Visit(line);
            game.Run(1);
            bool came = OpenPages.Count > before.Pages || Shown().Except(shown).Any();
            game.Run(2.5f);
            if (!came && OpenPages.Count == before.Pages) faults.Add($"{entry}: nothing came");
            int escapes = 0;
            for (; escapes < MostEscapes && !DebugMenu.IsListed; escapes++)
            {
                game.Key(Key.Escape);
                game.Run(2);
            }

            if (!DebugMenu.IsListed) faults.Add($"{entry}: Escape doesn't lead back");
            if (Now() != before) faults.Add($"{entry}: {before} became {Now()}");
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
