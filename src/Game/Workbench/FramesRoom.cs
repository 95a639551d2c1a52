namespace QuietPieces.Game.Workbench;

/// <summary>Callbacks as they come: for what is made, switched off and on, cloned and destroyed. The clock can stand still.</summary>
public sealed class FramesRoom : Room
{
    private const int Lines = 30;

    public override void Build(SceneObject page)
    {
        var paper = page.Box("Told", 1416, 1640, Tokens.Card, 56).At(Anchor.Bottom, 0, 60);
        var text = paper.Words("", 36, align: Anchor.TopLeft).Stretch(Edges.All(48)).Get<Label>()!;
        var told = new List<string>();
        void Tell(string line)
        {
            told.Add($"{Clock.Frame,7}   {line}");
            if (told.Count > Lines) told.RemoveAt(0);
            text.Text = string.Join("\n", told);
        }

        SceneObject? subject = null;
        IDisposable? frozen = null;
        (string Name, Action Do)[] buttons =
        [
            ("Create", () => subject = page.Child("Subject " + Clock.Frame).With<Teller>(t => t.Tell = Tell)),
            ("Off, on", () =>
            {
                if (subject.Alive()) subject.Active = !subject.Active;
            }),
            ("Clone", () =>
            {
                // A clone shares nothing that was set in code.
                if (subject.Alive()) subject = subject.Clone(page).With<Teller>(t => t.Tell = Tell);
            }),
            ("Destroy", () => subject?.Destroy()),
            ("Freeze", () =>
            {
                frozen?.Dispose();
                frozen = frozen is null ? Clock.Freeze() : null;
                Tell(frozen is null ? "the clock runs" : "the clock stands");
            }),
        ];
        page.With<Leaving>(l => l.Thaw = () => frozen?.Dispose());
        for (int i = 0; i < buttons.Length; i++) page.Button(buttons[i].Name, 260, 110, buttons[i].Do).At(Anchor.TopLeft, 60 + i * 289, -60);
        Tell("frame");
    }

    /// <summary>No page comes or goes while the clock stands, so it runs again before this one moves.</summary>
    private sealed class Leaving : Component, IPageDismissed
    {
        public Action Thaw { get; set; } = static () => { };

        public void OnPreDismiss(PageSourceType page) => Thaw();

        protected override void OnDestroy() => Thaw();
    }

    private sealed class Teller : Component
    {
        private int _frames;

        public Action<string> Tell { get; set; } = static _ => { };

        protected override void OnEnable() => Say("OnEnable");

        protected override void OnFirstFrame() => Say("OnFirstFrame");

        protected override void OnFrame()
        {
            if (++_frames == 1) Say("OnFrame, from now on every frame");
        }

        protected override void OnDisable() => Say("OnDisable");

        protected override void OnDestroy() => Say("OnDestroy");

        private void Say(string callback) => Tell($"{Owner.Name}: {callback}");
    }
}
