namespace QuietPieces.Game.Tests;

public sealed class PuppetTests : IDisposable
{
    private readonly HeadlessHost _game = new(new());
    private readonly Puppet _puppet;

    public PuppetTests()
    {
        static PuppetKey[] Turns(params (float Time, float Turn)[] keys) => [.. keys.Select(static k => new PuppetKey { Time = k.Time, Turn = k.Turn })];
        PuppetPose Pose(bool loop, params (float Time, float Turn)[] keys) => new() { Seconds = keys[^1].Time, Loop = loop, Keys = new() { ["body"] = Turns(keys) } };
        var person = new PuppetPerson
        {
            Parts =
            [
                new() { Name = "hand", Parent = "body", Order = 1, At = [0, -20], Files = new() { ["plain"] = "hand.png", ["laugh"] = "laugh.png" } },
                new() { Name = "body", At = [0, -10], Files = new() { ["plain"] = "body.png", ["festive"] = "dress.png" } },
            ],
            Poses = new()
            {
                ["rest"] = Pose(true, (0, 0), (2, 10), (4, 0)),
                ["glad"] = Pose(false, (0, 0), (0.5f, 80), (1, 90)) with { Moments = [new() { Time = 0.5f, Name = "clap" }] },
            },
        };
        var sheet = new Texture(64, 64);
        string[] names = ["hand", "laugh", "body", "dress"];
        var atlas = new SpriteAtlas([.. names.Select((n, i) => new Sprite(sheet, new Rect(4 + i * 14, 4, 10, 10)) { Name = n })]);
        _puppet = new SceneObject("Canvas").With<Canvas>().Child("Ida").Add<Puppet>();
        _puppet.Set(person, atlas, "rest");
        _puppet.StartingPose = "rest";
    }

    /// <summary>Where the outer corner of the hand is: it hangs on the body.</summary>
    private Vector2 Hand => _puppet.Mesh(out _)[7].Position;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void APersonNeverJumpsAndTellsWhatHappens()
    {
        var told = new List<string>();
        _puppet.PoseEnded += told.Add;
        _puppet.MomentCame += told.Add;
        Assert.False(_puppet.Play("dance"));
        void Watch(float seconds)
        {
            for (float t = 0; t < seconds; t += 1 / 60f)
            {
                var before = Hand;
                _game.Step();
                Assert.InRange(Vector2.Distance(before, Hand), 0, 3);
            }
        }

        Watch(2);
        _puppet.Play("glad");
        Watch(1.2f);
        Assert.Equal(["clap", "glad"], told);
        var raised = Hand;
        _puppet.Play("rest");
        Watch(0.1f);
        _puppet.Freeze = true;
        var frozen = Hand;
        _game.Run(1);
        Assert.Equal(frozen, Hand);
        _puppet.Freeze = false;
        Watch(1);
        Assert.NotEqual(raised, Hand);
        Assert.Equal(2, told.Count);
    }
}
