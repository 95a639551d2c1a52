namespace QuietPieces.Game.Workbench;

/// <summary>A resource by its path, a bundle, a request of a file with its progress, and a number that outlives the game.</summary>
public sealed class FilesRoom : Room
{
    private const string Counter = "workbench_counter";

    public override void Build(SceneObject page)
    {
        var lines = page.Box("Told", 1416, 1100, Tokens.Card, 56).At(Anchor.Top, 0, -60);
        var text = lines.Words("", 40, align: Anchor.TopLeft).Stretch(Edges.All(52)).Get<Label>()!;
        void Tell(string line) => text.Text += line + "\n";

        Tell($"ResArt/Image/Icons/gear: {Assets.Load<Sprite>("ResArt/Image/Icons/gear")?.Name ?? "missing"}");
        Tell($"../outside: {(Assets.Find<Sprite>("../outside") is null ? "refused" : "read")}");
        Tell($"the bundle of picture 1001: {(RoomParts.Picture("1001") is { } picture ? $"{picture.Width} × {picture.Height}" : "missing")}");
        Tell($"opened here so often: {Stores.Player.Increase(Counter)}");
        var bar = page.Box("Bar", 1000, 36, Tokens.Line, 18).At(Anchor.Bottom, 0, 420);
        var fill = bar.Box("Fill", 0, 36, Tokens.Teal, 18).Left(0);
        page.Button("Request a file", 460, 120, () => page.Get<Reader>()!.Read(fill, Tell)).Bottom(200);
        page.With<Reader>();
    }

    private sealed class Reader : Component
    {
        public void Read(SceneObject fill, Action<string> tell)
        {
            IEnumerator<Wait?> Steps()
            {
                using var request = WebRequest.Get(new Uri(Path.Combine(Assets.Folder, "content", "ab", "1001_a")).AbsoluteUri).Send();
                while (!request.Done)
                {
                    fill.Size(request.Progress * 1000, 36);
                    yield return null;
                }

                fill.Size(1000, 36);
                tell($"{request.Bytes.Length:N0} bytes, {request.Result}");
            }

            this.StartRoutine(Steps());
        }
    }
}
